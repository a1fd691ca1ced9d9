# Fish leave with a splash, swim through the air with bubbles behind them and land with another.
effect fx_feiji_solo
emit fx_splash
  count 1 life 0.3 size 1.05 turn 0..360
  color #7fd8ff
  grow 0:0.4 0.35:1 1:1.1
  fade 0:0.95 0.4:0.75 1:0
emit fx_ring
  count 1 life 0.36 size 0.72
  color #d9f6ff
  grow 0:0.3 0.6:1 1:1.15
  fade 0:0.9 0.4:0.7 1:0
emit bit_drop bit_bead
  count 10 life 0.4..0.66 from circle 0.25 speed 2.6..5.4 angle 25..155 gravity -13 size 0.22..0.44
  grow 0:0.6 0.12:1 0.65:1 1:0.2
  fade 0:1 1:1
emit fx_bubble
  count 6 life 0.5..0.9 from circle 0.3 speed 0.6..1.6 angle 60..120 gravity 1.5 size 0.2..0.44
  grow 0:0.3 0.3:1 0.92:1 1:1.5
  fade 0:1 0.9:1 1:0

effect fx_line_big_boom
emit fx_glow
  count 1 life 0.4 size 2.2
  color #5fc8ff
  grow 0:0.4 0.3:1 1:1.1
  fade 0:0.95 0.4:0.7 1:0
  glow 1
emit fx_splash
  count 1 life 0.36 size 2.2 turn 0..360
  color #7fd8ff
  grow 0:0.35 0.35:1 1:1.1
  fade 0:0.95 0.4:0.75 1:0
emit fx_ring
  count 1 life 0.4 size 1.9
  color #d9f6ff
  grow 0:0.25 0.6:1 1:1.1
  fade 0:1 0.4:0.8 1:0
emit bit_drop bit_bead
  count 22 life 0.5..0.85 from ring 0.6 speed 4..8 gravity -13 size 0.26..0.56
  grow 0:0.6 0.12:1 0.65:1 1:0.2
  fade 0:1 1:1
emit fx_bubble
  count 14 life 0.6..1.1 from circle 1.4 speed 0.4..1.6 angle 60..120 gravity 1.5 size 0.24..0.6
  grow 0:0.3 0.3:1 0.92:1 1:1.5
  fade 0:1 0.9:1 1:0

effect fx_feiji_blast
emit fx_splash
  count 1 life 0.3 size 1.2 turn 0..360
  color #9fe4ff
  grow 0:0.4 0.3:1 1:1.12
  fade 0:1 0.4:0.8 1:0
emit fx_flare
  count 1 life 0.24 size 0.8 turn 0..45
  color #e6faff
  grow 0:0.4 0.3:1 1:0.5
  fade 0:1 0.5:0.8 1:0
  glow 1
emit fx_ring
  count 1 life 0.34 size 0.95
  color #d9f6ff
  grow 0:0.3 0.6:1 1:1.15
  fade 0:1 0.4:0.8 1:0
emit bit_drop bit_bead
  count 12 life 0.4..0.7 from circle 0.3 speed 3..6.4 gravity -13 size 0.24..0.48
  grow 0:0.6 0.12:1 0.65:1 1:0.2
  fade 0:1 1:1

# Lasts as long as the longest flight.
effect fx_feiji_trail
emit fx_bubble
  rate 26 for 1.1 life 0.35..0.65 from circle 0.18 speed 0.1..0.5 gravity 1 size 0.14..0.36
  grow 0:0.4 0.3:1 0.9:1 1:1.4
  fade 0:0.95 0.85:0.9 1:0
emit bit_bead bit_drop
  rate 18 for 1.1 life 0.3..0.5 from circle 0.12 speed 0.2..0.8 gravity -7 size 0.12..0.26
  grow 0:1 0.6:1 1:0.2
  fade 0:1 1:1

effect fx_fish_fly
emit fx_glow
  rate 60 loop life 0.24..0.3 size 0.34
  color #49c4ff #8fe0ff
  grow 0:1 1:0.15
  fade 0:0.75 1:0
  glow 1
emit fx_spark
  rate 16 loop life 0.25..0.5 from circle 0.2 speed 0.1..0.4 size 0.2..0.45 turn 0..90
  grow 0:0.2 0.3:1 1:0
  color #ffffff #d9f6ff
  glow 1
