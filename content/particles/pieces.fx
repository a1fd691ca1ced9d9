# Matched pieces break into their own material: a splash of colour, falling crumbs and a few sparks.

# Strawberry: red flesh, slices and leaves.
effect fx_element_A
emit fx_splash
  count 1 life 0.22 size 0.75..0.9 turn 0..360
  color #ff5a4a
  grow 0:0.45 0.35:1 1:1.12
  fade 0:0.95 0.45:0.8 1:0
emit bit_strawberry bit_strawberry bit_strawberry_slice
  count 6 life 0.42..0.66 from circle 0.22 speed 2.2..5 gravity -11 size 0.34..0.6 turn 0..360
  spin -420..420
  grow 0:0.6 0.12:1 0.65:1 1:0.2
  fade 0:1 1:1
emit bit_leaf
  count 2 life 0.5..0.75 from circle 0.15 speed 1.6..3.2 angle 50..130 gravity -6 drag 1 size 0.34..0.44
  turn 0..360 spin -300..300
  grow 0:0.6 0.12:1 0.7:1 1:0.2
  fade 0:1 1:1
emit fx_spark
  count 4 life 0.25..0.45 from circle 0.4 speed 0.5..1.6 size 0.3..0.6 turn 0..90
  grow 0:0 0.3:1 1:0
  color #ffffff #ffd0c8
  glow 1

# Daisy: petals that sail, and grains of pollen.
effect fx_element_B
emit fx_glow
  count 1 life 0.22 size 0.5
  color #ffffff
  grow 0:0.4 0.4:1 1:1.1
  fade 0:0.8 0.4:0.6 1:0
  glow 0.7
emit bit_petal
  count 7 life 0.5..0.85 from ring 0.28 speed 1.8..3.6 gravity -4.5 drag 1.6 size 0.42..0.6 turn 0..360
  spin -260..260
  grow 0:0.7 0.12:1 0.7:1 1:0.2
  fade 0:1 1:1
emit bit_pollen
  count 4 life 0.35..0.6 from circle 0.1 speed 2..4.4 gravity -10 size 0.2..0.32
  grow 0:1 0.7:1 1:0.2
  fade 0:1 1:1
emit fx_spark
  count 3 life 0.25..0.45 from circle 0.4 speed 0.5..1.4 size 0.3..0.6 turn 0..90
  grow 0:0 0.3:1 1:0
  color #ffffff #fff3b0
  glow 1

# Plum: skin, halves and juice.
effect fx_element_C
emit fx_splash
  count 1 life 0.22 size 0.75..0.9 turn 0..360
  color #c15cff
  grow 0:0.45 0.35:1 1:1.12
  fade 0:0.95 0.45:0.8 1:0
emit bit_plum bit_plum_half
  count 6 life 0.42..0.66 from circle 0.22 speed 2.2..4.8 gravity -11 size 0.34..0.56 turn 0..360
  spin -420..420
  grow 0:0.6 0.12:1 0.65:1 1:0.2
  fade 0:1 1:1
emit fx_spark
  count 4 life 0.25..0.45 from circle 0.4 speed 0.5..1.6 size 0.3..0.6 turn 0..90
  grow 0:0 0.3:1 1:0
  color #ffffff #efb0ff
  glow 1

# Drop: it splashes.
effect fx_element_D
emit fx_splash
  count 1 life 0.25 size 0.8..0.95 turn 0..360
  color #49c4ff
  grow 0:0.45 0.35:1 1:1.12
  fade 0:0.95 0.45:0.8 1:0
emit bit_drop bit_bead bit_bead
  count 9 life 0.38..0.62 from circle 0.2 speed 2.4..5.4 gravity -13 size 0.2..0.46
  grow 0:0.6 0.12:1 0.65:1 1:0.2
  fade 0:1 1:1
emit fx_ring
  count 1 life 0.26 size 0.42
  color #a8f0ff
  grow 0:0.4 1:1.15
  fade 0:0.8 1:0

# Clover: its leaves let go.
effect fx_element_E
emit fx_splash
  count 1 life 0.2 size 0.7..0.85 turn 0..360
  color #8be83a
  grow 0:0.45 0.35:1 1:1.12
  fade 0:0.9 0.45:0.75 1:0
emit bit_clover
  count 6 life 0.5..0.8 from ring 0.25 speed 2..4 gravity -6.5 drag 1.2 size 0.36..0.58 turn 0..360
  spin -320..320
  grow 0:0.6 0.12:1 0.7:1 1:0.2
  fade 0:1 1:1
emit fx_spark
  count 4 life 0.25..0.45 from circle 0.4 speed 0.5..1.6 size 0.3..0.6 turn 0..90
  grow 0:0 0.3:1 1:0
  color #ffffff #d8ff8a
  glow 1

# Star: small stars and a flash.
effect fx_element_F
emit fx_flare
  count 1 life 0.24 size 0.55..0.65 turn 0..45
  color #fff3a0
  grow 0:0.4 0.35:1 1:0.7
  fade 0:1 0.4:0.9 1:0
  glow 1
emit bit_star bit_star bit_star_tip
  count 7 life 0.42..0.7 from circle 0.22 speed 2.2..4.8 gravity -9 size 0.3..0.56 turn 0..360
  spin -420..420
  grow 0:0.6 0.12:1 0.65:1 1:0.2
  fade 0:1 1:1
emit fx_twinkle
  count 4 life 0.3..0.5 from circle 0.45 speed 0.4..1.2 size 0.2..0.4
  grow 0:0 0.3:1 1:0
  color #ffffff #fffbc2
  glow 1
