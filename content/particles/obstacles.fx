# Obstacles break into crumbs of their own material. The fewer levels are left, the more fly off.
preset crumbs
  life 0.42..0.7 from circle 0.28 speed 2..4.6 gravity -11 size 0.35..0.6 turn 0..360 spin -420..420
  grow 0:0.6 0.12:1 0.65:1 1:0.2
  fade 0:1
preset puff
  count 5 life 0.35..0.6 from circle 0.2 speed 0.8..2 drag 3 size 0.3..0.5 turn 0..360 spin -60..60
  grow 0:0.4 0.35:1 1:1.2
  fade 0:0.75 0.4:0.5 1:0
preset light
  count 1 life 0.24 glow 0.8
  grow 0:0.4 0.35:1 1:1.05
  fade 0:0.9 0.4:0.7 1:0
preset wave
  count 1 life 0.3 glow 0.6
  grow 0:0.3 0.6:1 1:1.15
  fade 0:0.9 0.4:0.7 1:0
preset sparks
  life 0.25..0.5 from circle 0.4 speed 0.5..1.6 size 0.3..0.6 turn 0..90 glow 1
  grow 0:0 0.3:1 1:0
preset splash
  count 1 life 0.24 size 0.7..0.85 turn 0..360
  grow 0:0.45 0.35:1 1:1.12
  fade 0:0.95 0.45:0.8 1:0
preset bubbles
  life 0.45..0.8 from circle 0.35 speed 0.6..1.8 angle 50..130 gravity 1.1 size 0.2..0.45
  grow 0:0.3 0.3:1 0.92:1 1:1.5
  fade 0:1 0.9:1 1:0

# Ice under a piece.
effect fx_icecake_1
emit fx_glow like light
  size 0.7 color #bff0ff
emit bit_ice bit_ice_splinter bit_ice_splinter like crumbs
  count 10 size 0.3..0.66 speed 2.4..5
emit fx_smoke like puff
  count 4
  color #e4f7ff
emit fx_twinkle like sparks
  count 5 size 0.2..0.4 color #ffffff #bff0ff

effect fx_icecake_2
emit bit_ice_splinter like crumbs
  count 6 size 0.28..0.5 speed 1.8..4
emit fx_twinkle like sparks
  count 4 size 0.2..0.35 color #ffffff #bff0ff

# Snow: every hit throws off a ball.
effect fx_box01
emit snowball like crumbs
  count 1 size 0.36 speed 4.4..5.4 angle 50..130 life 0.7..0.8
emit fx_smoke like puff
  count 6 size 0.34..0.6
emit bit_snow like crumbs
  count 12 size 0.3..0.62 speed 1.8..4.4 gravity -10
emit bit_ice like crumbs
  count 3 size 0.28..0.44
emit fx_spark like sparks
  count 5

effect fx_box02
emit snowball like crumbs
  count 1 size 0.36 speed 4.4..5.4 angle 50..130 life 0.7..0.8
emit fx_smoke like puff
  count 4 size 0.28..0.46
emit bit_snow like crumbs
  count 8 size 0.26..0.5 speed 1.8..4.4 gravity -10

effect fx_box03
emit snowball like crumbs
  count 1 size 0.36 speed 4.4..5.4 angle 50..130 life 0.7..0.8
emit fx_smoke like puff
  count 4 size 0.28..0.46
emit bit_snow like crumbs
  count 8 size 0.26..0.5 speed 1.8..4.4 gravity -10

effect fx_box04
emit snowball like crumbs
  count 1 size 0.36 speed 4.4..5.4 angle 50..130 life 0.7..0.8
emit fx_smoke like puff
  count 4 size 0.28..0.46
emit bit_snow like crumbs
  count 7 size 0.26..0.5 speed 1.8..4.4 gravity -10

effect fx_box05
emit snowball like crumbs
  count 1 size 0.36 speed 4.4..5.4 angle 50..130 life 0.7..0.8
emit fx_smoke like puff
  count 4 size 0.28..0.46
emit bit_snow like crumbs
  count 6 size 0.26..0.5 speed 1.8..4.4 gravity -10

# Honey.
effect fx_honey
emit fx_splash like splash
  color #ffb62e
emit bit_honey like crumbs
  count 9 size 0.28..0.56 speed 1.8..4.2 gravity -12 spin -120..120
emit fx_spark like sparks
  count 3 color #fff3a0

# Vines.
effect fx_vine
emit bit_leaf like crumbs
  count 9 size 0.36..0.62 speed 1.8..4 gravity -6 life 0.55..0.9 spin -300..300 drag 1.2
emit bit_petal like crumbs
  count 3 size 0.3..0.44 speed 1.4..3 gravity -4 life 0.6..0.9 spin -260..260 drag 1.6
emit fx_glow like light
  size 0.5 color #b8f06a

# Chocolate.
effect fx_chocolate
emit fx_smoke like puff
  count 4
  color #c9966a
emit bit_chocolate like crumbs
  count 10 size 0.32..0.62

effect fx_whitechocolate_01
emit fx_smoke like puff
  count 4
  color #fff3dc
emit bit_white_chocolate like crumbs
  count 10 size 0.32..0.62

effect fx_whitechocolate_02
emit fx_smoke like puff
  count 3
  color #fff3dc
emit bit_white_chocolate like crumbs
  count 6 size 0.28..0.5 speed 1.8..4

# Ice bricks. The number is how many layers are left; 1 is also used for the last hit.
effect fx_IceBrick_1
emit fx_glow like light
  size 0.75 color #bff0ff
emit bit_ice bit_ice bit_ice_splinter like crumbs
  count 12 size 0.34..0.7 speed 2.2..5.2
emit fx_smoke like puff
  color #dff4ff
emit fx_twinkle like sparks
  count 4 size 0.2..0.4 color #ffffff #bff0ff

effect fx_IceBrick_2
emit bit_ice bit_ice bit_ice_splinter like crumbs
  count 10 size 0.3..0.56 speed 2.2..5.2
emit fx_smoke like puff
  count 3
  color #dff4ff
emit fx_twinkle like sparks
  count 4 size 0.2..0.4 color #ffffff #bff0ff

effect fx_IceBrick_3
emit bit_ice bit_ice bit_ice_splinter like crumbs
  count 8 size 0.3..0.56 speed 2.2..5.2
emit fx_smoke like puff
  count 3
  color #dff4ff
emit fx_twinkle like sparks
  count 4 size 0.2..0.4 color #ffffff #bff0ff

effect fx_IceBrick_4
emit bit_ice bit_ice bit_ice_splinter like crumbs
  count 6 size 0.3..0.56 speed 2.2..5.2
emit fx_smoke like puff
  count 3
  color #dff4ff
emit fx_twinkle like sparks
  count 4 size 0.2..0.4 color #ffffff #bff0ff

effect fx_IceBrick_5
emit bit_ice bit_ice bit_ice_splinter like crumbs
  count 4 size 0.3..0.56 speed 2.2..5.2
emit fx_smoke like puff
  count 3
  color #dff4ff
emit fx_twinkle like sparks
  count 4 size 0.2..0.4 color #ffffff #bff0ff

# Mushrooms: spores rise at the first hit, the cap breaks at the last.
effect fx_Mushroom_start
emit fx_smoke like puff
  count 4
  color #ffe9cf
emit bit_mushroom like crumbs
  count 3 size 0.28..0.42
emit fx_bubble
  count 7 life 0.7..1.1 from circle 0.35 speed 0.4..1 angle 60..120 gravity 0.8 size 0.12..0.24
  color #fff0c0 #ffd3d3
  grow 0:0.3 0.3:1 1:0.6
  fade 0:0.9 0.8:0.8 1:0

effect fx_Mushroom_end
emit fx_smoke like puff
  count 6 size 0.4..0.7
  color #ffe9cf
emit bit_mushroom like crumbs
  count 9 size 0.36..0.66 speed 2.2..5
emit fx_spark like sparks
  count 6 color #fff0c0

# Gifts open.
effect fx_pieces_giftbox_A
emit fx_glow like light
  size 0.8 color #ff9a8a
emit bit_strawberry bit_strawberry_slice bit_ribbon like crumbs
  count 9 size 0.36..0.6 speed 2.4..5.2
emit fx_confetti_1 fx_confetti_2 fx_confetti_3 like crumbs
  count 10 size 0.24..0.42 speed 2.6..5.6 gravity -6 life 0.6..1 from circle 0.25 drag 1.2
  color #ff4338 #ffdc24 #6bd621 #26b4ff #b64bf0
emit fx_spark like sparks
  count 5 color #ffffff #ff9a8a

effect fx_pieces_giftbox_B
emit fx_glow like light
  size 0.8 color #ffffff
emit bit_petal bit_ribbon like crumbs
  count 9 size 0.36..0.6 speed 2.4..5.2
emit fx_confetti_1 fx_confetti_2 fx_confetti_3 like crumbs
  count 10 size 0.24..0.42 speed 2.6..5.6 gravity -6 life 0.6..1 from circle 0.25 drag 1.2
  color #ff4338 #ffdc24 #6bd621 #26b4ff #b64bf0
emit fx_spark like sparks
  count 5 color #ffffff #ffffff

effect fx_pieces_giftbox_C
emit fx_glow like light
  size 0.8 color #efb0ff
emit bit_plum bit_plum_half bit_ribbon like crumbs
  count 9 size 0.36..0.6 speed 2.4..5.2
emit fx_confetti_1 fx_confetti_2 fx_confetti_3 like crumbs
  count 10 size 0.24..0.42 speed 2.6..5.6 gravity -6 life 0.6..1 from circle 0.25 drag 1.2
  color #ff4338 #ffdc24 #6bd621 #26b4ff #b64bf0
emit fx_spark like sparks
  count 5 color #ffffff #efb0ff

effect fx_pieces_giftbox_D
emit fx_glow like light
  size 0.8 color #a8f0ff
emit bit_drop bit_bead bit_ribbon like crumbs
  count 9 size 0.36..0.6 speed 2.4..5.2
emit fx_confetti_1 fx_confetti_2 fx_confetti_3 like crumbs
  count 10 size 0.24..0.42 speed 2.6..5.6 gravity -6 life 0.6..1 from circle 0.25 drag 1.2
  color #ff4338 #ffdc24 #6bd621 #26b4ff #b64bf0
emit fx_spark like sparks
  count 5 color #ffffff #a8f0ff

effect fx_pieces_giftbox_E
emit fx_glow like light
  size 0.8 color #d8ff8a
emit bit_clover bit_ribbon like crumbs
  count 9 size 0.36..0.6 speed 2.4..5.2
emit fx_confetti_1 fx_confetti_2 fx_confetti_3 like crumbs
  count 10 size 0.24..0.42 speed 2.6..5.6 gravity -6 life 0.6..1 from circle 0.25 drag 1.2
  color #ff4338 #ffdc24 #6bd621 #26b4ff #b64bf0
emit fx_spark like sparks
  count 5 color #ffffff #d8ff8a

effect fx_pieces_giftbox_F
emit fx_glow like light
  size 0.8 color #fffbc2
emit bit_star bit_star_tip bit_ribbon like crumbs
  count 9 size 0.36..0.6 speed 2.4..5.2
emit fx_confetti_1 fx_confetti_2 fx_confetti_3 like crumbs
  count 10 size 0.24..0.42 speed 2.6..5.6 gravity -6 life 0.6..1 from circle 0.25 drag 1.2
  color #ff4338 #ffdc24 #6bd621 #26b4ff #b64bf0
emit fx_spark like sparks
  count 5 color #ffffff #fffbc2

# A waiting gift glows in the colour of its piece.
effect fx_gift_prompt_A
emit fx_glow
  count 1 rate 1.4 loop life 1.4 size 0.6
  color #ff4338
  grow 0:0.85 0.5:1.1 1:0.85
  fade 0:0 0.5:0.5 1:0
  glow 1 follow
emit fx_twinkle
  rate 2.2 loop life 0.6..1 from circle 0.42 size 0.16..0.34
  grow 0:0 0.4:1 1:0
  color #ffffff #ff9a8a
  glow 1 follow

effect fx_gift_prompt_C
emit fx_glow
  count 1 rate 1.4 loop life 1.4 size 0.6
  color #e6ecff
  grow 0:0.85 0.5:1.1 1:0.85
  fade 0:0 0.5:0.5 1:0
  glow 1 follow
emit fx_twinkle
  rate 2.2 loop life 0.6..1 from circle 0.42 size 0.16..0.34
  grow 0:0 0.4:1 1:0
  color #ffffff #ffffff
  glow 1 follow

effect fx_gift_prompt_F
emit fx_glow
  count 1 rate 1.4 loop life 1.4 size 0.6
  color #b64bf0
  grow 0:0.85 0.5:1.1 1:0.85
  fade 0:0 0.5:0.5 1:0
  glow 1 follow
emit fx_twinkle
  rate 2.2 loop life 0.6..1 from circle 0.42 size 0.16..0.34
  grow 0:0 0.4:1 1:0
  color #ffffff #efb0ff
  glow 1 follow

effect fx_gift_prompt_D
emit fx_glow
  count 1 rate 1.4 loop life 1.4 size 0.6
  color #26b4ff
  grow 0:0.85 0.5:1.1 1:0.85
  fade 0:0 0.5:0.5 1:0
  glow 1 follow
emit fx_twinkle
  rate 2.2 loop life 0.6..1 from circle 0.42 size 0.16..0.34
  grow 0:0 0.4:1 1:0
  color #ffffff #a8f0ff
  glow 1 follow

effect fx_gift_prompt_E
emit fx_glow
  count 1 rate 1.4 loop life 1.4 size 0.6
  color #6bd621
  grow 0:0.85 0.5:1.1 1:0.85
  fade 0:0 0.5:0.5 1:0
  glow 1 follow
emit fx_twinkle
  rate 2.2 loop life 0.6..1 from circle 0.42 size 0.16..0.34
  grow 0:0 0.4:1 1:0
  color #ffffff #d8ff8a
  glow 1 follow

effect fx_gift_prompt_B
emit fx_glow
  count 1 rate 1.4 loop life 1.4 size 0.6
  color #ffdc24
  grow 0:0.85 0.5:1.1 1:0.85
  fade 0:0 0.5:0.5 1:0
  glow 1 follow
emit fx_twinkle
  rate 2.2 loop life 0.6..1 from circle 0.42 size 0.16..0.34
  grow 0:0 0.4:1 1:0
  color #ffffff #fffbc2
  glow 1 follow

# Eggs: the shell bursts, a new piece flies out and lands.
effect fx_element_egg_brood
emit fx_glow like light
  size 0.9 color #fff3b0
emit fx_ring like wave
  size 0.85 color #fff3b0
emit bit_eggshell like crumbs
  count 8 size 0.36..0.62 speed 2.4..5
emit fx_smoke like puff
  count 4
  color #fff6e0

effect fx_element_egg_bullet
emit fx_glow
  rate 60 loop life 0.2..0.28 size 0.4
  color #fff0a0
  grow 0:1 1:0.2
  fade 0:0.7 1:0
  glow 1
emit fx_spark
  rate 30 loop life 0.3..0.5 from circle 0.2 speed 0.1..0.6 size 0.25..0.5 turn 0..90
  grow 0:0.4 0.3:1 1:0
  color #ffffff #fff3b0
  glow 1

effect fx_egg_bomb
emit fx_ring like wave
  size 0.7 color #fff3b0
emit fx_smoke like puff
  count 4 size 0.24..0.4
  color #fff6e0
emit fx_spark like sparks
  count 7 speed 1..2.4 from ring 0.4 color #ffffff #fff3b0

# A bear floats up from under the ice.
effect fx_icecrame
emit fx_glow
  count 1 rate 1 loop life 2 size 1
  color #bff0ff
  fade 0:0 0.3:0.6 0.7:0.6 1:0
  glow 1 follow
emit bit_snow fx_twinkle fx_spark
  count 8 rate 14 loop life 0.5..0.9 from circle 0.5 speed 0.4..1.4 gravity -2 size 0.16..0.36 turn 0..360
  grow 0:0 0.3:1 1:0
  color #ffffff #d9f6ff

# Later levels

# Colour stones, each in the colour of the piece that opens it.
effect fx_stones_a
emit fx_glow like light
  size 0.6 color #ff9a8a
emit bit_stone like crumbs
  count 9 size 0.34..0.62 speed 2.2..5
  color #ff9a8a #ff4338
emit fx_smoke like puff
  count 3
  color #e9e4f4
emit fx_spark like sparks
  count 4 color #ffffff #ff9a8a

effect fx_stones_c
emit fx_glow like light
  size 0.6 color #ffffff
emit bit_stone like crumbs
  count 9 size 0.34..0.62 speed 2.2..5
  color #ffffff #e6ecff
emit fx_smoke like puff
  count 3
  color #e9e4f4
emit fx_spark like sparks
  count 4 color #ffffff #ffffff

effect fx_stones_b
emit fx_glow like light
  size 0.6 color #efb0ff
emit bit_stone like crumbs
  count 9 size 0.34..0.62 speed 2.2..5
  color #efb0ff #b64bf0
emit fx_smoke like puff
  count 3
  color #e9e4f4
emit fx_spark like sparks
  count 4 color #ffffff #efb0ff

effect fx_stones_d
emit fx_glow like light
  size 0.6 color #a8f0ff
emit bit_stone like crumbs
  count 9 size 0.34..0.62 speed 2.2..5
  color #a8f0ff #26b4ff
emit fx_smoke like puff
  count 3
  color #e9e4f4
emit fx_spark like sparks
  count 4 color #ffffff #a8f0ff

effect fx_stones_e
emit fx_glow like light
  size 0.6 color #d8ff8a
emit bit_stone like crumbs
  count 9 size 0.34..0.62 speed 2.2..5
  color #d8ff8a #6bd621
emit fx_smoke like puff
  count 3
  color #e9e4f4
emit fx_spark like sparks
  count 4 color #ffffff #d8ff8a

effect fx_stones_f
emit fx_glow like light
  size 0.6 color #fffbc2
emit bit_stone like crumbs
  count 9 size 0.34..0.62 speed 2.2..5
  color #fffbc2 #ffdc24
emit fx_smoke like puff
  count 3
  color #e9e4f4
emit fx_spark like sparks
  count 4 color #ffffff #fffbc2

# Liquorice.
effect fx_ringbell_1
emit fx_smoke like puff
  count 4
  color #cbb8dd
emit bit_liquorice like crumbs
  count 11 size 0.32..0.6 speed 2..4.8

effect fx_ringbell_2
emit bit_liquorice like crumbs
  count 6 size 0.26..0.46 speed 2..4.8

effect fx_ringbell_3
emit bit_liquorice bit_candy like crumbs
  count 6 size 0.26..0.46 speed 2..4.8

# Walnuts.
effect fx_yezi
emit fx_smoke like puff
  count 4
  color #eed2a8
emit bit_nutshell like crumbs
  count 8 size 0.34..0.6 speed 2.2..5

# Black candy.
effect fx_element_blackcandy_1_0
emit fx_smoke like puff
  count 4
  color #cbb8dd
emit bit_liquorice bit_candy like crumbs
  count 10 size 0.32..0.6 speed 2..4.8

effect fx_element_blackcandy_4_2
emit bit_liquorice like crumbs
  count 5 size 0.26..0.46 speed 2..4.4

# Shells with a pearl.
effect fx_chess_shoushihe_3_2
emit bit_seashell like crumbs
  count 5 size 0.28..0.48 speed 1.8..4.2
emit fx_spark like sparks
  count 3 color #ffffff #ffd3ec

effect fx_chess_shoushihe_2_1
emit bit_seashell like crumbs
  count 6 size 0.28..0.48 speed 1.8..4.2
emit fx_spark like sparks
  count 3 color #ffffff #ffd3ec

effect fx_chess_shoushihe_out
emit fx_glow like light
  size 0.8 color #ffe6f6
emit bit_seashell like crumbs
  count 8 size 0.34..0.58 speed 2.2..4.8
emit bit_pearl like crumbs
  count 3 size 0.3..0.44 speed 2..4
emit fx_twinkle like sparks
  count 6 size 0.25..0.45 color #ffffff #ffd3ec

# Popping candy.
effect fx_element_tiaotiaotang
emit fx_splash like splash
  color #ff9ac8
emit bit_candy like crumbs
  count 6 size 0.28..0.5 speed 2.4..5

effect fx_element_tiaotiaotang_out
emit fx_splash like splash
  color #ff9ac8
emit fx_ring like wave
  size 0.8 color #ffd3ec
emit bit_candy bit_star like crumbs
  count 12 size 0.32..0.6 speed 2.6..5.6
emit fx_spark like sparks
  count 6 color #ffffff #ffd3ec

# The trail of a popping candy that flies to its counter.
effect fx_tiaotiaotang_tuowei
emit bit_candy bit_bead bit_candy bit_star
  rate 55 loop life 0.35..0.55 from circle 0.16 speed 0.3..1.1 gravity -5 size 0.36..0.62 turn 0..360 spin -300..300
  grow 0:0.7 0.2:1 1:0.1
  fade 0:1 1:1

# Jelly.
effect fx_boom_jellybomb
emit fx_splash like splash
  size 1.7..1.9 life 0.34 color #ff7db2
emit fx_ring like wave
  size 1.7 life 0.36 color #ffd0e4
emit bit_jelly like crumbs
  count 20 size 0.4..0.8 speed 3.6..8 life 0.5..0.9 from circle 0.6

effect fx_boom_pisa
emit fx_splash like splash
  size 2..2.2 life 0.36 color #ff7db2
emit fx_ring like wave
  size 2 life 0.4 color #ffe0b0
emit bit_jelly bit_strawberry bit_white_chocolate like crumbs
  count 26 size 0.4..0.85 speed 4..9 life 0.55..1 from circle 0.7
emit fx_smoke like puff
  count 8 size 0.6..1.1 speed 1.6..4 life 0.45..0.8 from circle 0.6
  color #fff3e6

# A balloon pops when it has swollen enough.
effect fx_qiqiubaozha
emit fx_glow like light
  after 0.44 size 0.8 life 0.2 color #ffd0ea
emit fx_ring like wave
  after 0.44 size 0.85 life 0.26 color #ffd0ea
emit bit_rag like crumbs
  after 0.44 count 8 size 0.34..0.6 speed 3..6 gravity -8 life 0.4..0.7 from ring 0.3 drag 1.4
  color #ff6bbd #ff9ad0
emit fx_spark like sparks
  after 0.44 count 6 speed 1..2.6 from ring 0.45

# Fences, nests, boxes and other obstacles.
effect fx_Fence
emit fx_smoke like puff
  count 3
  color #f0d9b8
emit bit_wood like crumbs
  count 8 size 0.32..0.58

effect fx_mouse
emit fx_smoke like puff
  count 4
  color #f6e6b0
emit bit_straw like crumbs
  count 12 size 0.34..0.62 gravity -9 drag 0.8

effect fx_Marshmallow_Lump
emit fx_smoke like puff
emit bit_marshmallow like crumbs
  count 8 size 0.34..0.6 speed 1.8..4.2

effect fx_element_icebox
emit fx_glow like light
  size 0.7 color #bff0ff
emit bit_ice bit_ice_splinter like crumbs
  count 10 size 0.3..0.62 speed 2.2..4.8
emit fx_twinkle like sparks
  count 4 size 0.2..0.4 color #ffffff #bff0ff

effect fx_hardstone_1
emit bit_stone like crumbs
  count 6 size 0.3..0.5 speed 2..4.4
emit fx_smoke like puff
  count 3
  color #dcd8e8

effect fx_hardstone_2
emit bit_stone like crumbs
  count 7 size 0.3..0.54
emit fx_smoke like puff
  count 3
  color #dcd8e8

effect fx_HardStone
emit bit_stone bit_stone bit_leaf like crumbs
  count 9 size 0.32..0.62 speed 2.2..5
emit fx_smoke like puff
  count 4
  color #dcd8e8

effect fx_lamp
emit fx_glow like light
  size 1.1 life 0.34 color #fff3a0
emit bit_glass like crumbs
  count 7 size 0.28..0.5 speed 2..4.4
  color #fff6cf #ffffff
emit fx_spark like sparks
  count 8 from circle 0.6 color #ffffff #fff3a0

# A chameleon changes its colour.
effect fx_change_bubbles
emit fx_ring like wave
  size 0.7 color #c9ffd9
emit fx_bubble
  count 9 life 0.45..0.8 from circle 0.4 speed 0.6..1.8 angle 50..130 gravity 1.2 size 0.22..0.5
  grow 0:0.3 0.3:1 0.92:1 1:1.5
  fade 0:1 0.9:1 1:0

# Safe boxes.
effect fx_chess_safebox_5_4
emit bit_metal like crumbs
  count 7 size 0.34..0.66 speed 2.6..5.8 from circle 0.7
emit fx_spark like sparks
  count 5 from circle 0.8

effect fx_chess_safebox_4_3
emit bit_metal like crumbs
  count 9 size 0.34..0.66 speed 2.6..5.8 from circle 0.7
emit fx_spark like sparks
  count 5 from circle 0.8

effect fx_chess_safebox_3_2
emit bit_metal like crumbs
  count 11 size 0.34..0.66 speed 2.6..5.8 from circle 0.7
emit fx_spark like sparks
  count 5 from circle 0.8

effect fx_chess_safebox_2_1
emit bit_metal like crumbs
  count 13 size 0.34..0.66 speed 2.6..5.8 from circle 0.7
emit fx_spark like sparks
  count 5 from circle 0.8

effect fx_chess_safebox_1_0
emit fx_glow like light
  size 1.3 life 0.3 color #fff3a0
emit fx_ring like wave
  size 1.5 life 0.36 color #fff3a0
emit bit_metal bit_star bit_pollen like crumbs
  count 21 size 0.34..0.66 speed 2.6..5.8 from circle 0.7
emit fx_spark like sparks
  count 5 from circle 0.8

# Curtains: a piece is counted; the lock and its chain burst, and dust falls from the rail.
effect fx_chess_curtain_score
emit fx_ring like wave
  size 0.6 life 0.26 color #ffffff
emit fx_spark like sparks
  count 7 speed 1..2.6 from ring 0.3 color #ffffff #fff3b0

effect fx_chess_curtain_score_explosion
emit fx_glow like light
  size 1.2 life 0.3 color #fff3a0
emit fx_ring like wave
  size 1.1 color #fff3a0
emit bit_metal bit_star like crumbs
  count 14 size 0.34..0.62 speed 3..6.4

effect fx_chess_curtain_xiaochu
emit fx_smoke like puff
  size 0.34..0.6
  color #fff6e6
emit bit_ribbon like crumbs
  count 3 size 0.3..0.46 speed 1.4..3.4

effect fx_chess_curtain_chain2x
emit bit_metal fx_spark
  count 10 life 0.45..0.8 from box 0.3,2.24 speed 1.6..4 gravity -11 size 0.26..0.5 turn 0..360
  spin -420..420
  grow 0:0.6 0.12:1 0.65:1 1:0.2
  fade 0:1 1:1

effect fx_chess_curtain_chain3x
emit bit_metal fx_spark
  count 15 life 0.45..0.8 from box 0.3,3.36 speed 1.6..4 gravity -11 size 0.26..0.5 turn 0..360
  spin -420..420
  grow 0:0.6 0.12:1 0.65:1 1:0.2
  fade 0:1 1:1

effect fx_chess_curtain_chain4x
emit bit_metal fx_spark
  count 20 life 0.45..0.8 from box 0.3,4.48 speed 1.6..4 gravity -11 size 0.26..0.5 turn 0..360
  spin -420..420
  grow 0:0.6 0.12:1 0.65:1 1:0.2
  fade 0:1 1:1

effect fx_chess_curtain_chain5x
emit bit_metal fx_spark
  count 25 life 0.45..0.8 from box 0.3,5.6 speed 1.6..4 gravity -11 size 0.26..0.5 turn 0..360
  spin -420..420
  grow 0:0.6 0.12:1 0.65:1 1:0.2
  fade 0:1 1:1

effect fx_chess_curtain_chain6x
emit bit_metal fx_spark
  count 30 life 0.45..0.8 from box 0.3,6.72 speed 1.6..4 gravity -11 size 0.26..0.5 turn 0..360
  spin -420..420
  grow 0:0.6 0.12:1 0.65:1 1:0.2
  fade 0:1 1:1

effect fx_chess_curtain_chain7x
emit bit_metal fx_spark
  count 35 life 0.45..0.8 from box 0.3,7.84 speed 1.6..4 gravity -11 size 0.26..0.5 turn 0..360
  spin -420..420
  grow 0:0.6 0.12:1 0.65:1 1:0.2
  fade 0:1 1:1

effect fx_chess_curtain_chain8x
emit bit_metal fx_spark
  count 40 life 0.45..0.8 from box 0.3,8.96 speed 1.6..4 gravity -11 size 0.26..0.5 turn 0..360
  spin -420..420
  grow 0:0.6 0.12:1 0.65:1 1:0.2
  fade 0:1 1:1

effect fx_chess_curtain_chain9x
emit bit_metal fx_spark
  count 45 life 0.45..0.8 from box 0.3,10.08 speed 1.6..4 gravity -11 size 0.26..0.5 turn 0..360
  spin -420..420
  grow 0:0.6 0.12:1 0.65:1 1:0.2
  fade 0:1 1:1

# Potions.
effect fx_chess_potion_A
emit fx_splash like splash
  color #ff4338
emit bit_glass like crumbs
  count 7 size 0.28..0.52 speed 2.2..4.8
  color #ffffff #ff9a8a
emit fx_bubble
  count 6 life 0.4..0.8 from circle 0.3 speed 0.6..1.6 angle 50..130 gravity 1 size 0.18..0.4
  color #ff9a8a
  grow 0:0.3 0.3:1 0.92:1 1:1.5
  fade 0:1 0.9:1 1:0

effect fx_chess_potion_B
emit fx_splash like splash
  color #e6ecff
emit bit_glass like crumbs
  count 7 size 0.28..0.52 speed 2.2..4.8
  color #ffffff #ffffff
emit fx_bubble
  count 6 life 0.4..0.8 from circle 0.3 speed 0.6..1.6 angle 50..130 gravity 1 size 0.18..0.4
  color #ffffff
  grow 0:0.3 0.3:1 0.92:1 1:1.5
  fade 0:1 0.9:1 1:0

effect fx_chess_potion_C
emit fx_splash like splash
  color #b64bf0
emit bit_glass like crumbs
  count 7 size 0.28..0.52 speed 2.2..4.8
  color #ffffff #efb0ff
emit fx_bubble
  count 6 life 0.4..0.8 from circle 0.3 speed 0.6..1.6 angle 50..130 gravity 1 size 0.18..0.4
  color #efb0ff
  grow 0:0.3 0.3:1 0.92:1 1:1.5
  fade 0:1 0.9:1 1:0

effect fx_chess_potion_D
emit fx_splash like splash
  color #26b4ff
emit bit_glass like crumbs
  count 7 size 0.28..0.52 speed 2.2..4.8
  color #ffffff #a8f0ff
emit fx_bubble
  count 6 life 0.4..0.8 from circle 0.3 speed 0.6..1.6 angle 50..130 gravity 1 size 0.18..0.4
  color #a8f0ff
  grow 0:0.3 0.3:1 0.92:1 1:1.5
  fade 0:1 0.9:1 1:0

effect fx_chess_potion_E
emit fx_splash like splash
  color #6bd621
emit bit_glass like crumbs
  count 7 size 0.28..0.52 speed 2.2..4.8
  color #ffffff #d8ff8a
emit fx_bubble
  count 6 life 0.4..0.8 from circle 0.3 speed 0.6..1.6 angle 50..130 gravity 1 size 0.18..0.4
  color #d8ff8a
  grow 0:0.3 0.3:1 0.92:1 1:1.5
  fade 0:1 0.9:1 1:0

effect fx_chess_potion_F
emit fx_splash like splash
  color #ffdc24
emit bit_glass like crumbs
  count 7 size 0.28..0.52 speed 2.2..4.8
  color #ffffff #fffbc2
emit fx_bubble
  count 6 life 0.4..0.8 from circle 0.3 speed 0.6..1.6 angle 50..130 gravity 1 size 0.18..0.4
  color #fffbc2
  grow 0:0.3 0.3:1 0.92:1 1:1.5
  fade 0:1 0.9:1 1:0

effect fx_chess_potion_box
emit fx_smoke like puff
  size 0.4..0.7 from circle 0.7
  color #f0d9b8
emit bit_wood like crumbs
  count 14 size 0.36..0.7 speed 2.6..5.6 from circle 0.8

# The two ends of a conveyor belt.
effect fx_glowline_blue
emit fx_edge
  count 1 rate 1 loop life 2 size 1.1
  color #26b4ff
  fade 0:0.4 0.25:1 0.75:1 1:0.4
  glow 0.4 follow
emit fx_spark
  rate 5 loop life 0.5..0.9 from box 1,0.06 speed 0.1..0.4 angle 80..100 size 0.16..0.34
  grow 0:0 0.4:1 1:0
  color #ffffff #a8f0ff
  glow 1 follow

effect fx_glowline_green
emit fx_edge
  count 1 rate 1 loop life 2 size 1.1
  color #6bd621
  fade 0:0.4 0.25:1 0.75:1 1:0.4
  glow 0.4 follow
emit fx_spark
  rate 5 loop life 0.5..0.9 from box 1,0.06 speed 0.1..0.4 angle 80..100 size 0.16..0.34
  grow 0:0 0.4:1 1:0
  color #ffffff #d8ff8a
  glow 1 follow

effect fx_glowline_purple
emit fx_edge
  count 1 rate 1 loop life 2 size 1.1
  color #b64bf0
  fade 0:0.4 0.25:1 0.75:1 1:0.4
  glow 0.4 follow
emit fx_spark
  rate 5 loop life 0.5..0.9 from box 1,0.06 speed 0.1..0.4 angle 80..100 size 0.16..0.34
  grow 0:0 0.4:1 1:0
  color #ffffff #efb0ff
  glow 1 follow

# Pieces go into a portal ...
effect fx_chuansongmen_down
emit fx_ring
  count 1 life 0.36 size 0.5
  color #d68aff
  grow 0:1.2 1:0.3
  fade 0:0 0.3:1 1:0
  glow 0.8
emit fx_spark
  count 9 life 0.3..0.5 from ring 0.7 speed -2.4 size 0.25..0.5 turn 0..90
  grow 0:0.3 0.4:1 1:0.2
  color #ffffff #e6b0ff
  glow 1

# ... and come out of another.
effect fx_chuansongmen_up
emit fx_ring
  count 1 life 0.36 size 0.5
  color #d68aff
  grow 0:0.3 1:1.2
  fade 0:0 0.3:1 1:0
  glow 0.8
emit fx_spark
  count 9 life 0.3..0.5 from ring 0.15 speed 2.4 size 0.25..0.5 turn 0..90
  grow 0:0.3 0.4:1 1:0.2
  color #ffffff #e6b0ff
  glow 1

# The trail of a flying letter.
effect fx_envelope_trial
emit fx_glow
  rate 60 for 1.4 life 0.25..0.35 size 0.4
  color #ffd978
  grow 0:1 1:0.2
  fade 0:0.16 1:0
  glow 1
emit bit_petal fx_spark fx_spark
  rate 34 for 1.4 life 0.4..0.8 from circle 0.16 speed 0.2..0.8 gravity -1.5 size 0.2..0.4 turn 0..360
  spin -200..200
  grow 0:0.5 0.2:1 1:0.1
  fade 0:1 1:1

# A drill runs: chips and dust fly off behind it.
effect fx_drill_chips
emit bit_stone bit_metal bit_star like crumbs
  rate 60 for 0.7 from circle 0.35 speed 2..5 size 0.24..0.46 life 0.35..0.6
emit fx_smoke like puff
  count 0 rate 34 for 0.7 size 0.4..0.7
  color #ffe9b8
emit fx_spark like sparks
  rate 40 for 0.7 size 0.3..0.6 color #fff3a0

# A chest opens: stars and light.
effect fx_magicbox
emit fx_glow like light
  size 1 color #e2a6ff
emit fx_ring like wave
  size 1.1 color #f3d0ff
emit bit_star fx_twinkle like crumbs
  count 12 size 0.3..0.5 angle 40..140 speed 3..6 gravity -9
emit fx_twinkle like sparks
  count 8 color #ffffff #ffe27a #e2a6ff
effect fx_magicstar_trail
emit fx_twinkle fx_spark
  rate 44 loop life 0.3..0.55 from circle 0.16 speed 0.1..0.6 gravity -1.5 size 0.2..0.46 turn 0..90
  grow 0:0.4 0.3:1 1:0
  fade 0:1 1:0.4
  color #ffffff #ffe27a #e2a6ff
  glow 1
effect fx_magicstar_hit
emit fx_flare
  count 1 life 0.24 size 1 turn 0..45 glow 1 color #fff3b0
  grow 0:0.4 0.3:1 1:0.2
emit bit_star like crumbs
  count 7 size 0.3..0.5 speed 2.4..5

# Light hits a cell that a magic stone points at.
effect fx_magicstone
emit fx_cell
  count 1 life 0.32 size 1 glow 0.9 color #a8f4ff
  grow 0:0.7 0.3:1.05 1:1
  fade 0:1 0.5:0.7 1:0
emit fx_twinkle like sparks
  count 6 size 0.3..0.55 color #ffffff #a8f4ff
emit bit_glass like crumbs
  count 4 size 0.24..0.4

effect fx_rocketshell
emit bit_leaf like crumbs
  count 8 size 0.32..0.56 speed 2..4.4 gravity -6 life 0.5..0.8 drag 1.2
emit bit_ribbon like crumbs
  count 3 size 0.3..0.44
emit fx_glow like light
  size 0.6 color #b8f06a

effect fx_coin
emit fx_flare
  count 1 life 0.22 size 0.9 turn 0..45 glow 1 color #fff3b0
  grow 0:0.4 0.3:1 1:0.2
emit fx_twinkle like sparks
  count 10 size 0.3..0.6 color #ffffff #ffe27a #ffc23a

effect fx_creator
emit fx_ring like wave
  size 1.7 color #bff6ff
emit bit_drop like crumbs
  count 16 size 0.3..0.56 speed 3..6.4 from circle 0.4
emit bit_wood like crumbs
  count 4
