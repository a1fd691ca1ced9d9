# Swaps, hints and markers.

# Highlights a cell just before it is hit, below its piece.
effect fx_notice_frame
emit fx_cell
  count 1 life 0.42 size 1
  color #fff0c0
  grow 0:0.8 0.2:1.02 0.4:1
  fade 0:0 0.1:0.85 0.4:0.4 1:0
  follow

# One side of the outline around cells, at the lower side of a cell: a bright, pulsing line.
effect fx_notice
emit fx_outline
  count 1 rate 0.5 loop life 2.1 size 1.12
  fade 0:0 0.05:1 0.95:1 1:0
  follow
emit fx_outline
  count 1 rate 1 loop life 1 size 1.12
  fade 0:0 0.5:0.7 1:0
  glow 1 follow

# Two pieces are swapped: a light puff along the way, from left to right.
effect fx_element_trail
emit fx_comet
  count 1 life 0.2 size 0.34 turn 180
  color #ffffff
  grow 0:0.6 0.5:1 1:0.9
  widen 0:0.3 0.6:1.2 1:1.5
  heighten 0:1 1:0.2
  fade 0:0.5 0.5:0.4 1:0
  glow 1 follow
emit fx_spark
  count 4 life 0.2..0.36 from box 0.9,0.5 speed 0.3..0.9 size 0.2..0.36 turn 0..90
  grow 0:0 0.4:1 1:0
  color #ffffff
  glow 1

# Two special pieces have changed places.
effect fx_shine_collect
emit fx_flare
  count 1 life 0.34 size 1 spin 120
  color #fff6cf
  grow 0:0.3 0.35:1 1:0
  glow 1
emit fx_ring
  count 1 life 0.34 size 0.85
  color #ffffff
  grow 0:0.3 0.6:1 1:1.15
  fade 0:1 0.4:0.8 1:0
  glow 0.8
emit fx_twinkle
  count 8 life 0.35..0.6 from ring 0.4 speed 1..2.6 drag 2 size 0.25..0.45
  grow 0:0.3 0.3:1 1:0
  color #ffffff #fff3b0 #ffd3f0
  glow 1

# A special piece slides onto another, upwards.
effect fx_swap_effect_top
emit fx_comet
  count 1 at 0,-1 life 0.2 speed 7 angle 90 size 0.5 turn 270
  color #fff3b0
  grow 0:0.5 0.4:1 1:0.6
  fade 0:0.9 0.7:0.8 1:0
  glow 1
emit fx_glow
  count 1 after 0.14 life 0.22 size 0.8
  color #ffe27a
  grow 0:0.5 0.3:1 1:0.7
  fade 0:1 1:0
  glow 1
emit fx_spark
  count 9 after 0.14 life 0.3..0.5 from circle 0.2 speed 2..5 angle 40..140 drag 2.4 size 0.3..0.55
  turn 0..90
  grow 0:0.4 0.3:1 1:0
  color #ffffff #fff3b0
  glow 1

# A special piece slides onto another, downwards.
effect fx_swap_effect_down
emit fx_comet
  count 1 at 0,1 life 0.2 speed 7 angle 270 size 0.5 turn 90
  color #fff3b0
  grow 0:0.5 0.4:1 1:0.6
  fade 0:0.9 0.7:0.8 1:0
  glow 1
emit fx_glow
  count 1 after 0.14 life 0.22 size 0.8
  color #ffe27a
  grow 0:0.5 0.3:1 1:0.7
  fade 0:1 1:0
  glow 1
emit fx_spark
  count 9 after 0.14 life 0.3..0.5 from circle 0.2 speed 2..5 angle 220..320 drag 2.4 size 0.3..0.55
  turn 0..90
  grow 0:0.4 0.3:1 1:0
  color #ffffff #fff3b0
  glow 1

# A special piece slides onto another, to the left.
effect fx_swap_effect_left
emit fx_comet
  count 1 at 1,0 life 0.2 speed 7 angle 180 size 0.5 turn 0
  color #fff3b0
  grow 0:0.5 0.4:1 1:0.6
  fade 0:0.9 0.7:0.8 1:0
  glow 1
emit fx_glow
  count 1 after 0.14 life 0.22 size 0.8
  color #ffe27a
  grow 0:0.5 0.3:1 1:0.7
  fade 0:1 1:0
  glow 1
emit fx_spark
  count 9 after 0.14 life 0.3..0.5 from circle 0.2 speed 2..5 angle 130..230 drag 2.4 size 0.3..0.55
  turn 0..90
  grow 0:0.4 0.3:1 1:0
  color #ffffff #fff3b0
  glow 1

# A special piece slides onto another, to the right.
effect fx_swap_effect_right
emit fx_comet
  count 1 at -1,0 life 0.2 speed 7 angle 0 size 0.5 turn 180
  color #fff3b0
  grow 0:0.5 0.4:1 1:0.6
  fade 0:0.9 0.7:0.8 1:0
  glow 1
emit fx_glow
  count 1 after 0.14 life 0.22 size 0.8
  color #ffe27a
  grow 0:0.5 0.3:1 1:0.7
  fade 0:1 1:0
  glow 1
emit fx_spark
  count 9 after 0.14 life 0.3..0.5 from circle 0.2 speed 2..5 angle -50..50 drag 2.4 size 0.3..0.55
  turn 0..90
  grow 0:0.4 0.3:1 1:0
  color #ffffff #fff3b0
  glow 1

# A hint to swap two special pieces: light below both, sparks above them.
effect fx_hechengtishi02
emit fx_cell
  count 1 rate 1.25 loop life 0.8 size 1
  color #ffe27a
  widen 0:1.8
  grow 0:0.94 0.5:1.04 1:0.94
  fade 0:0 0.5:1 1:0
  glow 0.6 follow

effect fx_hechengtishi01
emit fx_twinkle
  count 2 rate 8 loop life 0.5..0.9 from box 2.1,1 speed 0.1..0.3 size 0.25..0.5
  grow 0:0 0.4:1 1:0
  color #ffffff #fff3b0
  glow 1 follow

# A hint to tap a special piece: a ring of light below it, sparks above it.
effect fx_hechengtishi02_dt
emit fx_halo
  count 1 rate 1.25 loop life 0.8 size 0.66
  color #ffe27a
  grow 0:0.9 0.5:1.1 1:0.9
  fade 0:0 0.5:1 1:0
  glow 0.6 follow

effect fx_hechengtishi01_dt
emit fx_twinkle
  count 1 rate 5 loop life 0.5..0.9 from ring 0.5 speed 0.1..0.3 size 0.25..0.45
  grow 0:0 0.4:1 1:0
  color #ffffff #fff3b0
  glow 1 follow

# A glow around a piece that the guide points at.
preset piece_glow
  count 1 rate 2.5 loop life 0.8 size 0.62
  grow 0:0.92 0.5:1.08 1:0.92
  fade 0:0 0.5:0.9 1:0
  glow 0.7 follow

# Around a horizontal line piece.
effect fx_bg_HV
emit fx_halo like piece_glow
  color #ff9ab0
  heighten 0:0.8

# Around a bomb.
effect fx_bg_zhadan
emit fx_halo like piece_glow
  color #9fb0ff

# Around a fish.
effect fx_bg_feiji
emit fx_halo like piece_glow
  color #ffc07a

# Around a balloon.
effect fx_bg_qiqiumiaobian
emit fx_halo like piece_glow
  color #ff9ad0

# Around a gift.
effect fx_bg_lihe
emit fx_halo like piece_glow
  size 0.66
  color #ffe27a

# A remaining move flies from its counter to the board.
effect fx_change_bullet
emit fx_glow
  rate 60 loop life 0.2..0.3 size 0.5
  color #ffc83a
  grow 0:1 1:0.2
  fade 0:0.9 1:0
  glow 1
emit bit_star fx_spark fx_spark
  rate 70 loop life 0.3..0.6 from circle 0.12 speed 0.2..1.2 gravity -3 size 0.25..0.5 turn 0..360
  spin -300..300
  grow 0:0.5 0.2:1 1:0.1
  fade 0:1 1:1
emit fx_flare
  count 1 rate 12 loop life 0.14 size 0.5 turn 0..90
  color #fff6cf
  fade 0:1 1:0.6
  glow 1 follow

# ... and a piece becomes special.
effect fx_changetrail_bullet
emit fx_flare
  count 1 life 0.3 size 0.85 turn 0..45 spin 100
  color #fff6cf
  grow 0:0.3 0.35:1 1:0
  glow 1
emit fx_ring
  count 1 life 0.32 size 0.7
  color #ffe27a
  grow 0:0.3 0.6:1 1:1.15
  fade 0:1 0.4:0.8 1:0
  glow 0.8
emit bit_star fx_spark
  count 9 life 0.35..0.6 from ring 0.3 speed 1.6..3.6 gravity -5 drag 1 size 0.26..0.44 turn 0..360
  spin -300..300
  grow 0:0.4 0.2:1 0.6:1 1:0
  fade 0:1 1:1

# A helper taken into the level chooses its piece: sparks gather for half a second, then the piece changes.
effect fx_element_choosen
emit fx_spark fx_twinkle
  rate 60 for 0.35 life 0.2..0.26 from ring 1 speed -4 size 0.35..0.7 turn 0..90
  grow 0:0.3 0.6:1 1:0.6
  color #ffffff #fff3b0 #ffd3f0
  fade 0:0 0.3:1 1:1
  glow 1
emit fx_halo
  count 1 life 0.5 size 1
  color #fff3b0
  grow 0:1.4 0.9:0.6 1:0.6
  fade 0:0 0.3:0.8 0.9:1 1:0
  glow 1
emit fx_flare
  count 1 after 0.46 life 0.3 size 1 spin 90
  color #ffffff
  grow 0:0.3 0.3:1 1:0
  glow 1
emit bit_star fx_spark
  count 10 after 0.48 life 0.35..0.6 from ring 0.3 speed 1.8..3.8 gravity -5 drag 1 size 0.28..0.46
  turn 0..360 spin -300..300
  grow 0:0.4 0.2:1 0.6:1 1:0
  fade 0:1 1:1

# The hedgehog's skill: a flash at the hedgehog, and a star that flies to a piece.
effect fx_character_skill
emit fx_ray
  count 1 life 0.6 size 0.8 spin 60
  color #fff3b0
  grow 0:0.4 0.4:1 1:1.1
  fade 0:0 0.25:1 1:0
  glow 1
emit fx_ring
  count 1 life 0.45 size 1.3
  color #ffe27a
  grow 0:0.3 0.6:1 1:1.15
  fade 0:1 0.4:0.8 1:0
  glow 0.8
emit bit_star bit_leaf fx_spark fx_spark
  count 20 life 0.5..0.9 from circle 0.5 speed 2.4..5.4 gravity -5 drag 1 size 0.35..0.65 turn 0..360
  spin -300..300
  grow 0:0.4 0.2:1 0.6:1 1:0
  fade 0:1 1:1

effect fx_character_skill_bullet
emit fx_glow
  rate 60 for 0.55 life 0.22..0.3 size 0.55
  color #ffc83a #ff9ac0
  grow 0:1 1:0.2
  fade 0:0.9 1:0
  glow 1
emit fx_spark
  rate 50 for 0.55 life 0.3..0.6 from circle 0.15 speed 0.2..1 size 0.25..0.55 turn 0..90
  grow 0:0.5 0.3:1 1:0
  color #ffffff #fff3b0
  glow 1
emit bit_star
  rate 60 for 0.5 life 0.03 size 0.9
  fade 0:1 1:1
  follow

# The guide: a ring where the hand taps on a cell, in time with the hand.
effect fx_ui_guide_click
emit fx_ring
  after 0.38
  count 1 rate 0.769 loop life 0.5
  size 1
  grow 0:0.3 0.6:0.9 1:1
  fade 0:1 0.5:0.8 1:0
  color #fff6cf
  glow 0.6

# The guide: a helper's button that the player should press.
effect fx_ui_guide_tool
emit fx_halo
  count 1 rate 0.9 loop life 1.1
  size 2
  grow 0:0.75 0.6:1.02 1:1.1
  fade 0:0 0.3:0.8 1:0
  color #ffe27a
  glow 1 follow
emit fx_twinkle
  rate 7 loop life 0.5..0.9
  from ring 0.85 speed 0.1..0.4
  size 0.3..0.55
  grow 0:0 0.4:1 1:0
  color #ffffff #fff3b0
  glow 1 follow

# The guide: stars that sparkle around the hedgehog's bar.
effect fx_ui_guide_skill
emit fx_twinkle
  rate 12 loop life 0.5..1
  from box 3.5,1.4 speed 0.1..0.3
  size 0.3..0.6
  grow 0:0 0.4:1 1:0
  color #ffffff #fff3b0 #ffd3f0
  glow 1 follow
