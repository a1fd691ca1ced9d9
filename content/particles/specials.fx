# Special pieces fire: first light, then flying parts, then falling ones.

# A rocket of a line piece on its way to the left edge, at 34 units per second. The rules clear its cells at the same speed.
effect fx_line_fly
emit fx_beam
  count 1 life 0.3 size 2
  color #ffe9a0
  grow 0:1
  widen 0:0.12 0.6:1
  heighten 0:0.9 0.5:0.6 1:0.05
  fade 0:0.95 0.5:0.8 1:0
  glow 1 follow
emit fx_smoke
  rate 70 for 0.3 travel -34,0 life 0.25..0.5 from circle 0.08 speed 0.1..0.5 size 0.16..0.34 turn 0..360
  color #ffffff #ffe6ee
  grow 0:0.5 0.4:1 1:1.15
  fade 0:0.7 0.5:0.45 1:0
emit fx_spark bit_star bit_ribbon fx_spark
  rate 110 for 0.3 travel -34,0 life 0.3..0.6 from circle 0.16 speed 0.4..2 gravity -5 size 0.18..0.42
  turn 0..360 spin -300..300
  grow 0:0.5 0.2:1 1:0.1
  fade 0:1 1:1
emit fx_comet
  count 1 life 0.34 speed 34 angle 180 size 0.85
  color #ffc83a
  grow 0:0.7 0.2:1 1:1
  fade 0:1 0.9:1 1:0
  glow 1 follow
emit fx_rocket
  count 1 life 0.34 speed 34 angle 180 size 0.72
  grow 0:0.8 0.1:1 1:1
  fade 0:1 1:1
  follow

# A rake of the crossed pair on its way along a row or column.
effect fx_rake_fly
emit fx_beam
  count 1 life 0.3 size 2
  color #ffe27a
  grow 0:1
  widen 0:0.12 0.6:1
  heighten 0:0.9 0.5:0.6 1:0.05
  fade 0:0.95 0.5:0.8 1:0
  glow 1 follow
emit fx_smoke
  rate 70 for 0.3 travel -34,0 life 0.25..0.5 from circle 0.08 speed 0.1..0.5 size 0.16..0.34 turn 0..360
  color #ffffff #ffe6ee
  grow 0:0.5 0.4:1 1:1.15
  fade 0:0.7 0.5:0.45 1:0
emit fx_spark bit_star bit_ribbon fx_spark
  rate 110 for 0.3 travel -34,0 life 0.3..0.6 from circle 0.16 speed 0.4..2 gravity -5 size 0.18..0.42
  turn 0..360 spin -300..300
  grow 0:0.5 0.2:1 1:0.1
  fade 0:1 1:1
emit fx_comet
  count 1 life 0.34 speed 34 angle 180 size 0.85
  color #ffc83a
  grow 0:0.7 0.2:1 1:1
  fade 0:1 0.9:1 1:0
  glow 1 follow
emit rake_red rake_blue
  count 1 life 0.34 speed 34 angle 180 size 1.2 turn 90
  grow 0:0.8 0.1:1 1:1
  fade 0:1 1:1
  follow

# The explosion of a bomb: three cells wide, with arms of five.
effect fx_boom_small
emit fx_glow
  count 1 life 0.32 size 2.7
  color #ffb03a
  grow 0:0.5 0.25:1 1:1.1
  fade 0:1 0.3:0.8 1:0
  glow 1
emit fx_ring
  count 1 life 0.36 size 2.3
  color #fff0b0
  grow 0:0.25 0.5:0.92 1:1.08
  fade 0:1 0.4:0.8 1:0
  glow 0.8
emit fx_smoke
  count 9 life 0.4..0.7 from ring 0.6 speed 1.4..3.6 drag 3.4 size 0.5..0.95 turn 0..360 spin -50..50
  color #ffd9a8 #ffe9cf #d9c4d9
  grow 0:0.4 0.35:1 1:1.2
  fade 0:0.85 0.4:0.6 1:0
emit fx_blast
  count 1 life 0.26 size 1.5 turn 0..30
  grow 0:0.45 0.35:1.08 0.6:1 1:1.16
  fade 0:1 0.55:1 1:0
emit fx_flame
  count 7 life 0.3..0.5 from ring 0.4 speed 4..7 drag 3 size 0.4..0.7
  grow 0:0.6 0.2:1 1:0
  fade 0:1 1:1
emit bit_star bit_stone fx_spark fx_spark
  count 16 life 0.4..0.75 from circle 0.4 speed 4..8.5 gravity -11 drag 0.8 size 0.3..0.6 turn 0..360
  spin -420..420
  grow 0:0.6 0.15:1 0.7:1 1:0.1
  fade 0:1 1:1

# Two bombs: most of the board shakes.
effect fx_boom_big
emit fx_glow
  count 1 life 0.55 size 5
  color #ffb03a
  grow 0:0.4 0.25:1 1:1.1
  fade 0:1 0.3:0.85 1:0
  glow 1
emit fx_ray
  count 1 life 0.5 size 1.9 spin 60
  color #fff0b0
  grow 0:0.3 0.4:1 1:1.2
  fade 0:0.9 0.4:0.7 1:0
  glow 1
emit fx_ring
  count 1 life 0.42 size 3.7
  color #fff0b0
  grow 0:0.2 0.5:0.9 1:1.08
  fade 0:1 0.4:0.8 1:0
  glow 0.8
emit fx_ring
  count 1 after 0.1 life 0.45 size 3.9
  color #ff9a3a
  grow 0:0.2 0.5:0.9 1:1.08
  fade 0:0.9 0.4:0.7 1:0
  glow 0.6
emit fx_smoke
  count 20 life 0.6..1 from ring 1.2 speed 1.6..5.6 drag 3 size 0.8..1.6 turn 0..360 spin -50..50
  color #ffd9a8 #ffe9cf #d9c4d9
  grow 0:0.4 0.3:1 1:1.2
  fade 0:0.9 0.4:0.65 1:0
emit fx_blast
  count 1 life 0.4 size 2.7 turn 0..30
  grow 0:0.35 0.3:1.1 0.6:1 1:1.15
  fade 0:1 0.6:1 1:0
emit fx_blast
  count 6 after 0.08 life 0.25..0.35 from ring 2.1 size 0.6..1 turn 0..90
  grow 0:0.2 0.4:1.1 0.7:1 1:1.1
  fade 0:1 0.6:1 1:0
emit fx_flame
  count 14 life 0.4..0.65 from ring 0.8 speed 6..11 drag 3 size 0.6..1.1
  grow 0:0.6 0.2:1 1:0
  fade 0:1 1:1
emit bit_star bit_stone fx_spark fx_spark
  count 34 life 0.55..1 from circle 0.8 speed 5..12 gravity -11 drag 0.8 size 0.35..0.75 turn 0..360
  spin -420..420
  grow 0:0.6 0.15:1 0.7:1 1:0.1
  fade 0:1 1:1

# A bomb and a line piece explode together.
effect fx_HV+zhadan
emit fx_glow
  count 1 life 0.4 size 3.4
  color #ffc83a
  grow 0:0.4 0.25:1 1:1.1
  fade 0:1 0.3:0.8 1:0
  glow 1
emit fx_ring
  count 1 life 0.4 size 2.4
  color #fff0b0
  grow 0:0.2 0.5:0.9 1:1.08
  fade 0:1 0.4:0.8 1:0
  glow 0.8
emit fx_blast
  count 1 life 0.3 size 1.9
  grow 0:0.4 0.3:1.1 0.6:1 1:1.1
  fade 0:1 0.55:1 1:0
emit fx_rocket
  count 6 life 0.4..0.55 from ring 0.5 speed 6..10 drag 1 size 0.3..0.45 turn 0..360 spin -500..500
  fade 0:1 0.8:1 1:0

# Several pieces have merged into a new one.
effect fx_merge
emit fx_glow
  count 1 life 0.35 size 0.85
  color #fff3b0
  grow 0:0.4 0.3:1 1:0.8
  fade 0:0.9 0.4:0.7 1:0
  glow 1
emit fx_ring
  count 1 life 0.34 size 0.8
  color #ffffff
  grow 0:0.3 0.6:1 1:1.15
  fade 0:1 0.4:0.8 1:0
  glow 0.8
emit fx_flare
  count 1 life 0.3 size 0.62 turn 0..45 spin 120
  color #fff6cf
  grow 0:0 0.35:1 1:0
  glow 1
emit bit_star fx_twinkle fx_twinkle
  count 10 life 0.4..0.7 from ring 0.42 speed 1.6..3.4 drag 2.4 size 0.24..0.42 turn 0..360 spin -260..260
  grow 0:0.3 0.25:1 0.6:1 1:0
  fade 0:1 1:1
