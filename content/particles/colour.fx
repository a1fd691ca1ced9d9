# The rainbow sends a beam to every piece of a colour, marks them, and then they burst.

# Glows on the rainbow until the last beam has ended.
effect fx_color_start
emit fx_glow
  count 1 rate 3 loop life 0.6 size 1.5
  color #ffe9a0 #ffc0e6 #a8e4ff
  grow 0:0.8 0.5:1.1 1:0.8
  fade 0:0 0.3:0.22 0.7:0.22 1:0
  glow 1 follow
emit fx_rainbow
  count 1 rate 5 loop life 0.5 size 0.75 turn 0..360 spin 300
  grow 0:0.35 1:1.25
  fade 0:0 0.25:1 0.6:0.9 1:0
  follow
emit fx_spark fx_twinkle
  rate 55 loop life 0.35..0.7 from ring 0.45 speed 1.6..4 drag 2 size 0.3..0.65 turn 0..90 spin -200..200
  grow 0:0.4 0.2:1 1:0
  color #ff7a6e #ffdc24 #8be83a #49c4ff #d68aff #ffffff
  glow 0.8

# Marks a piece that a beam has reached. The game has to stop this effect.
effect fx_color_selected
emit fx_flare
  count 1 life 0.28 size 0.75 turn 0..45
  color #ffffff
  grow 0:0.3 0.3:1 1:0.3
  fade 0:1 1:0.4
  glow 1 follow
emit fx_halo
  count 1 rate 4 loop life 0.5 size 0.74
  color #fff3b0 #ffd3f0 #bff0ff
  grow 0:0.86 0.5:1.08 1:0.86
  fade 0:0 0.5:0.7 1:0
  glow 0.8 follow
emit fx_spark
  rate 14 loop life 0.3..0.55 from ring 0.52 speed 0.1..0.6 size 0.25..0.5 turn 0..90 spin -200..200
  grow 0:0 0.35:1 1:0
  color #ffffff #fff3b0 #ffd3f0 #bff0ff
  glow 1 follow

# The rainbow itself disappears.
effect fx_color_end
emit fx_flare
  count 1 life 0.3 size 1 spin 90
  color #ffffff
  grow 0:0.4 0.3:1 1:0.2
  glow 1
emit fx_rainbow
  count 1 life 0.45 size 1.2 spin 260
  grow 0:0.2 0.5:0.95 1:1.15
  fade 0:1 0.5:0.9 1:0
emit fx_confetti_1 fx_confetti_2 fx_confetti_3 fx_spark
  count 18 life 0.45..0.8 from circle 0.3 speed 2.6..5.6 gravity -8 drag 0.8 size 0.26..0.5 turn 0..360
  spin -400..400
  grow 0:0.5 0.15:1 0.7:1 1:0.2
  color #ff4338 #ff9a1e #ffdc24 #6bd621 #26b4ff #b64bf0
  fade 0:1 1:1

# Two rainbows gather all colours of the board for 1.8 seconds ...
effect fx_element_quanxiao_xuli
emit fx_comet
  rate 42 for 1.45 life 0.36..0.42 from ring 4.6 speed -11 size 0.3..0.55
  color #ff4338 #ff9a1e #ffdc24 #6bd621 #26b4ff #b64bf0
  grow 0:0.3 0.3:1 1:0.4
  fade 0:0 0.2:1 0.85:1 1:0
  glow 0.7 point
emit fx_spark bit_petal bit_clover bit_star bit_strawberry bit_bead bit_plum
  rate 60 for 1.4 life 0.4..0.5 from ring 4 speed -8 size 0.4..0.75 turn 0..360 spin -400..400
  grow 0:0 0.3:1 1:0.3
  fade 0:1 1:1
emit fx_rainbow
  rate 4 for 1.5 life 0.45 size 3.4 spin -180
  grow 0:1 1:0.12
  fade 0:0 0.4:0.8 1:1

# ... and let them go.
effect fx_element_quanxiao_big
emit fx_glow
  count 1 life 0.45 size 7
  color #ffffff
  grow 0:0.5 0.2:1 1:1.05
  fade 0:1 0.25:0.8 1:0
  glow 1
emit fx_ray
  count 1 life 0.9 size 3.2 spin 50
  color #fff3b0
  grow 0:0.3 0.3:1 1:1.15
  fade 0:1 0.4:0.8 1:0
  glow 1
emit fx_rainbow
  count 1 life 0.7 size 6.4 spin 120
  grow 0:0.08 0.6:0.9 1:1.1
  fade 0:1 0.6:0.9 1:0
emit fx_rainbow
  count 1 after 0.14 life 0.7 size 6.4 spin -120
  grow 0:0.08 0.6:0.9 1:1.1
  fade 0:1 0.6:0.8 1:0
emit fx_rainbow
  count 1 after 0.28 life 0.7 size 6.4 spin 120
  grow 0:0.08 0.6:0.9 1:1.1
  fade 0:1 0.6:0.7 1:0
emit bit_strawberry bit_strawberry_slice bit_petal bit_plum bit_drop bit_clover bit_star bit_leaf bit_pollen
  count 70 life 0.9..1.7 from circle 0.6 speed 5..16 gravity -7 drag 1.1 size 0.5..1 turn 0..360
  spin -420..420
  grow 0:0.4 0.1:1 0.8:1 1:0.1
  fade 0:1 1:1
emit fx_confetti_1 fx_confetti_2 fx_confetti_3
  count 60 life 1.1..2 from circle 0.6 speed 6..17 gravity -5 drag 1.5 size 0.3..0.6 turn 0..360
  spin -360..360
  color #ff4338 #ff9a1e #ffdc24 #6bd621 #26b4ff #b64bf0 #ff8ac2
  fade 0:1 0.85:1 1:0
emit fx_flare
  count 1 life 0.4 size 3 spin 60
  color #ffffff
  grow 0:0.5 0.25:1 1:0
  glow 1

# Beams in the colour of their target. They point left and are 6 units long; the game stretches them.
preset beam
  count 1 life 0.34 glow 0.75 follow
  widen 0:0.1 0.3:1
  heighten 0:0.6 0.3:1.1 1:0.1
  fade 0:1 0.5:1 1:0
preset core
  count 1 life 0.26 glow 1 follow
  widen 0:0.1 0.3:1
  heighten 0:0.4 0.3:0.5 1:0.05
  fade 0:1 0.6:1 1:0

effect fx_color_connect_a
emit fx_beam like beam
  color #ff4338
emit fx_beam like core

effect fx_color_connect_b
emit fx_beam like beam
  color #e6ecff
emit fx_beam like core

effect fx_color_connect_c
emit fx_beam like beam
  color #b64bf0
emit fx_beam like core

effect fx_color_connect_d
emit fx_beam like beam
  color #26b4ff
emit fx_beam like core

effect fx_color_connect_e
emit fx_beam like beam
  color #6bd621
emit fx_beam like core

effect fx_color_connect_f
emit fx_beam like beam
  color #ffdc24
emit fx_beam like core

# The remains of the mark when a piece disappears.
preset halo
  count 1 life 0.3 size 0.8 glow 0.8
  grow 0:0.7 0.4:1.1 1:1.3
  fade 0:1 0.4:0.8 1:0
preset flare
  count 1 life 0.22 size 0.7 turn 0..45 glow 1
  grow 0:0.5 0.3:1 1:0.2
preset crumbs
  count 9 life 0.35..0.6 from ring 0.4 speed 1.8..4 gravity -6 drag 1 size 0.3..0.5 turn 0..360 spin -360..360
  grow 0:0.5 0.15:1 0.6:1 1:0.1
  fade 0:1

effect fx_color_selected_boom_a
emit fx_halo like halo
  color #ffb3a8
emit fx_flare like flare
  color #ffb3a8
emit fx_spark bit_strawberry bit_strawberry_slice like crumbs

effect fx_color_selected_boom_b
emit fx_halo like halo
  color #ffffff
emit fx_flare like flare
  color #ffffff
emit fx_spark bit_petal like crumbs

effect fx_color_selected_boom_c
emit fx_halo like halo
  color #efb0ff
emit fx_flare like flare
  color #efb0ff
emit fx_spark bit_plum like crumbs

effect fx_color_selected_boom_d
emit fx_halo like halo
  color #a8f0ff
emit fx_flare like flare
  color #a8f0ff
emit fx_spark bit_drop bit_bead like crumbs

effect fx_color_selected_boom_e
emit fx_halo like halo
  color #d8ff8a
emit fx_flare like flare
  color #d8ff8a
emit fx_spark bit_clover like crumbs

effect fx_color_selected_boom_f
emit fx_halo like halo
  color #fffbc2
emit fx_flare like flare
  color #fffbc2
emit fx_spark bit_star bit_star_tip like crumbs
