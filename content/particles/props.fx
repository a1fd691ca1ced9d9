# Helpers used on the board.
preset crumbs
  life 0.4..0.7 from circle 0.25 speed 3..6.4 gravity -11 size 0.32..0.6 turn 0..360 spin -420..420
  grow 0:0.6 0.12:1 0.65:1 1:0.2
  fade 0:1
preset wave
  count 1 life 0.34 size 1.1 glow 0.8
  grow 0:0.2 0.6:1 1:1.15
  fade 0:1 0.4:0.8 1:0
preset flash
  count 1 life 0.26 size 1.3 turn 0..45 glow 1
  grow 0:0.4 0.3:1 1:0.2

effect fx_tools_hammer
emit fx_ring like wave
  color #fff0b0
emit fx_flare like flash
  color #fff6cf
emit bit_star bit_wood fx_spark like crumbs
  count 16

# One of the four small rockets lands.
effect fx_elimate_bomb
emit fx_ring like wave
  color #fff0b0
emit fx_blast
  count 1 life 0.24 size 0.75 turn 0..30
  grow 0:0.4 0.35:1.08 1:1.15
  fade 0:1 0.55:1 1:0
emit bit_star fx_spark like crumbs
  count 12

# One fish becomes two.
effect fx_double_fish_solo
emit fx_ring like wave
  size 1.8 color #bff0ff
emit fx_flare like flash
  size 2 color #ffffff
emit bit_drop bit_bead fx_bubble like crumbs
  count 30 speed 4..9 life 0.6..1.1

# A little rocket's flame.
effect fx_bullet_flame
emit fx_flame fx_spark
  rate 70 loop life 0.14..0.26 at 0,-0.3 from circle 0.06 speed 1..2.4 angle 250..290 size 0.24..0.44
  grow 0:1 1:0.2
  fade 0:1 1:0.2
  color #ffe27a #ffa02a
  glow 1
emit fx_smoke
  rate 34 loop life 0.3..0.6 at 0,-0.3 from circle 0.06 speed 0.1..0.5 size 0.2..0.4 turn 0..360
  grow 0:0.5 0.5:1 1:1.2
  fade 0:0.6 1:0

# Helpers jump out of the plane's basket.
effect fx_liansheng_boom
emit fx_glow
  count 1 life 0.4 size 3
  color #ffe27a
  grow 0:0.3 0.3:1 1:1.1
  fade 0:1 0.4:0.7 1:0
  glow 1
emit bit_petal fx_confetti_1 fx_confetti_2 fx_confetti_3 bit_star like crumbs
  count 26 speed 3..8 angle 20..160 life 0.7..1.2 size 0.3..0.56
