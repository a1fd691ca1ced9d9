# The home page.

effect fx_chimney
emit fx_smoke
  rate 1.25 loop
  life 7..9
  from circle 0.06
  speed 0.42..0.52
  angle 68..78
  gravity 0.035,0.02
  size 0.9..1.2
  turn 0..360
  spin -14..14
  grow 0:0.35 0.3:0.9 1:2.1
  fade 0:0 0.08:0.85 0.5:0.55 1:0
  color #ffffff #fff4ea
  follow

effect fx_petals_drift
emit fx_petal
  rate 0.9 loop
  life 13..17
  from box 14,0.5
  speed 0.9..1.3
  angle 235..262
  gravity 0.05,0
  size 0.28..0.46
  turn 0..360
  spin -70..70
  color #ffd3e6 #ffffff #ffb6d0
  fade 0:0 0.05:0.95 0.85:0.95 1:0
  follow

effect fx_leaves_drift
emit fx_leaf
  rate 0.7 loop
  life 10..13
  from box 10,2
  speed 0.8..1.2
  angle 240..265
  gravity -0.03,0
  size 0.3..0.5
  turn 0..360
  spin -80..80
  color #9fd84a #d9e45a #6fb83e
  fade 0:0 0.06:1 0.85:1 1:0
  follow

# Steam from a teapot on the roof.
effect fx_teapot
emit fx_smoke
  rate 1.6 loop
  life 3.4..4.6
  from circle 0.04
  speed 0.5..0.66
  angle 92..108
  gravity -0.02,0.03
  size 0.5..0.7
  turn 0..360
  spin -24..24
  grow 0:0.3 0.3:0.9 1:1.9
  fade 0:0 0.1:0.8 0.5:0.45 1:0
  follow

# Snow: mostly soft flakes, and a few crystals.
effect fx_snow_drift
emit snowflake_2
  rate 5 loop
  life 18..24
  from box 15,0.5
  speed 0.7..1.1
  angle 250..282
  size 0.13..0.24
  turn 0..360
  spin -20..20
  fade 0:0 0.05:0.95 0.85:0.95 1:0
  follow
emit snowflake_1
  rate 0.7 loop
  life 18..24
  from box 15,0.5
  speed 0.6..0.9
  angle 250..282
  size 0.2..0.28
  turn 0..360
  spin -50..50
  fade 0:0 0.05:1 0.85:1 1:0
  follow

# The hedgehog is tapped.
effect fx_hedgehog_glad
emit icon_heart
  count 6
  life 0.8..1.3
  from ring 1.1
  speed 1.6..2.8
  angle 70..110
  drag 1.2
  size 0.34..0.62
  turn -16..16
  spin -20..20
  grow 0:0 0.2:1.15 0.35:1 1:0.7
  fade 0:1 0.7:1 1:0
emit fx_spark
  count 8
  life 0.4..0.7
  from circle 0.8
  speed 0.6..2
  size 0.2..0.4
  grow 0:0 0.3:1 1:0
  color #ffffff #fff3b0
  glow 1

# The level button has a new number.
effect fx_levelbutton
emit fx_glow
  count 1
  life 0.5
  size 3.9
  widen 0:1.5 1:1.7
  grow 0:0.7 0.4:1.05 1:1.1
  fade 0:0.55 1:0
  color #fff3a8
  glow 1
emit fx_ring
  count 1
  life 0.45
  size 2.4
  widen 0:1.6 1:1.8
  grow 0:0.5 1:1.35
  fade 0:0.65 0.5:0.35 1:0
  glow 0.9
emit fx_petal fx_leaf
  count 26
  life 0.8..1.5
  from box 4.6,1.2
  speed 2.5..5.5
  gravity -5
  drag 1.4
  size 0.5..0.9
  turn 0..360
  spin -260..260
  color #ffd3e6 #ffffff #ff9fc6 #b8ec6a
  fade 0:1 0.75:1 1:0
emit fx_spark
  count 18
  life 0.5..1
  from box 5,1.8
  speed 0.5..2.4
  size 0.3..0.8
  turn 0..90
  grow 0:0 0.3:1 1:0
  color #ffffff #fff3b0
  glow 1

# The change from one garden to the next.
effect fx_lerpimage
emit fx_glow
  count 1
  life 1.1
  size 16
  grow 0:0.5 1:1.3
  fade 0:0 0.35:0.55 1:0
  color #fff3c4
  glow 1
emit fx_petal fx_leaf
  rate 70 for 0.7
  life 1..1.7
  from box 12,1
  at 0,-9
  travel 0,24
  speed 1..4
  angle 60..120
  gravity 0,-1.5
  size 0.35..0.8
  turn 0..360
  spin -240..240
  color #ffd3e6 #ffffff #ff9fc6 #b8ec6a
  fade 0:0 0.1:1 0.8:1 1:0
emit fx_spark
  rate 60 for 0.7
  life 0.5..1
  from box 12,1.5
  at 0,-9
  travel 0,24
  speed 0..1
  size 0.3..0.9
  turn 0..90
  grow 0:0 0.3:1 1:0
  color #ffffff #fff3b0
  glow 1

# Light behind a new feature.
effect fx_UI_unlock_backglow
emit fx_glow
  rate 1.2 loop
  life 1.8
  size 9
  grow 0:0.85 0.5:1.1 1:0.85
  fade 0:0 0.5:0.18 1:0
  color #ffc85a
  glow 1
  follow
emit fx_ray
  rate 0.7 loop
  life 4
  size 9
  turn 0..360
  spin 10..16
  fade 0:0 0.3:0.12 0.7:0.12 1:0
  color #ffc85a
  glow 1
  follow
emit fx_spark
  rate 9 loop
  life 0.7..1.3
  from circle 5.4
  size 0.3..0.8
  grow 0:0 0.4:1 1:0
  color #ffffff #fff3b0
  glow 1
  follow

# A new order in the kitchen.
effect fx_canting_kaixiang
emit fx_spark
  count 14
  life 0.35..0.7
  from box 3,4
  speed 0.6..2
  drag 2
  size 0.3..0.6
  turn 0..90
  grow 0:1 1:0
  color #ffffff #fff3b0
  glow 1

# An award arrives at the level button or at the lives.
effect fx_common_feedback_light01
emit fx_glow
  count 1
  life 0.4
  size 3.6
  widen 0:1.4 1:1.6
  grow 0:0.6 0.4:1.05 1:1.15
  fade 0:0.3 1:0
  color #fff3a8
  glow 1
emit fx_spark
  count 16
  life 0.35..0.7
  from box 4,1.4
  speed 1..3.4
  drag 2
  size 0.3..0.7
  turn 0..90
  grow 0:1 1:0
  color #ffffff #fff3b0
  glow 1
effect fx_common_feedback_light02
emit fx_glow
  count 1
  life 0.4
  size 2.2
  grow 0:0.5 0.4:1.05 1:1.2
  fade 0:0.85 1:0
  color #ffd0c0
  glow 1
emit fx_spark
  count 12
  life 0.3..0.6
  from circle 0.4
  speed 1.5..4
  drag 3
  size 0.25..0.55
  turn 0..90
  grow 0:1 1:0
  color #ffffff #ffe0b0 #ff9a8a
  glow 1

# One of several items drops into a button. Several of these at the same time don't bleach the button.
effect fx_item_land
emit fx_glow
  count 1
  life 0.25
  size 2
  grow 0:0.5 0.4:1 1:1.1
  fade 0:0.2 1:0
  color #ffe6b0
  glow 1
emit fx_spark
  count 7
  life 0.25..0.5
  from circle 0.4
  speed 2..4.5
  drag 3
  size 0.3..0.55
  turn 0..90
  grow 0:1 1:0
  color #ffffff #ffe0b0
  glow 1

# A life flies to the counter, and arrives.
effect fx_energy_fly_start
emit fx_spark
  rate 34 loop
  life 0.25..0.45
  from circle 0.25
  speed 0..0.5
  size 0.3..0.6
  turn 0..90
  grow 0:1 1:0.2
  color #ffffff #ffc0b0 #ff7a6a
  glow 1
effect fx_energy_fly_end
emit fx_glow
  count 1
  life 0.35
  size 2
  grow 0:0.5 0.4:1.05 1:1.2
  fade 0:0.7 1:0
  color #ffd0c0
  glow 1
emit icon_heart
  count 5
  life 0.5..0.8
  from circle 0.2
  speed 1.4..2.6
  drag 2
  size 0.18..0.3
  turn -16..16
  grow 0:0 0.25:1.1 0.4:1 1:0.5
  fade 0:1 0.6:1 1:0

# A box of the home page can be opened: a steady glow behind it, and stars that twinkle around it.
effect fx_common_star_glow
emit fx_glow
  rate 1 loop
  life 1.6
  size 1.7
  grow 0:0.9 0.5:1.08 1:0.9
  fade 0:0 0.35:0.4 0.65:0.4 1:0
  color #ffe27a
  glow 1
  follow
effect fx_common_star
emit star_full
  rate 2.5 loop
  life 0.9..1.3
  from circle 0.75
  speed 0.1..0.3
  size 0.1..0.18
  turn -20..20
  grow 0:0 0.3:1 1:0
  follow

# A star flies to its box, and arrives.
effect fx_starfly_trail
emit fx_spark
  rate 50 loop
  life 0.3..0.5
  from circle 0.3
  speed 0..0.5
  size 0.3..0.7
  turn 0..90
  grow 0:1 1:0.2
  color #fff3b0 #ffdc24 #ffffff
  glow 1
effect fx_starfly_traget
emit fx_glow
  count 1
  life 0.35
  size 2
  grow 0:0.5 0.4:1.05 1:1.2
  fade 0:0.6 1:0
  color #ffe27a
  glow 1
emit star_full
  count 5
  life 0.5..0.8
  from circle 0.2
  speed 2..3.6
  gravity -5
  size 0.2..0.34
  spin -200..200
  grow 0:0 0.2:1.1 0.4:1 1:0.4

# A daily card has landed face up.
effect fx_meiriqiandao_blast
emit fx_glow
  count 1
  life 0.5
  size 5.4
  grow 0:0.5 0.3:1.05 1:1.2
  fade 0:0.7 1:0
  color #ffe27a
  glow 1
emit fx_confetti_1
  count 9
  life 0.8..1.5
  speed 3..7
  gravity 6
  drag 1.2
  size 0.25..0.4
  turn 0..360
  spin -300..300
  fade 0:1 0.7:1 1:0
emit fx_spark
  count 16
  life 0.4..0.9
  speed 2.5..6.5
  drag 2.5
  size 0.3..0.7
  turn 0..90
  grow 0:1 1:0
  color #ffffff #fff3b0 #ffdc24
  glow 1

# Fireworks in the evening sky behind the celebration. The last three explode together.
preset burst
  count 48
  life 1..1.5
  from circle 0.1
  speed 5..7
  drag 2.4
  gravity -1.4
  size 0.45..0.8
  turn 0..90
  spin -90..90
  grow 0:0.7 0.15:1 0.7:0.7 1:0
  glow 0.4
effect fx_feast_fireworks
emit fx_spark like burst
  at -3.1,-2.6 after 0.3
  color #ffd24a #ff5a3c
emit fx_spark like burst
  at 2.9,-1.9 after 0.8
  color #fff08a #ffb629
emit fx_spark like burst
  at -0.5,-2.8 after 1.3
  color #a8f0ff #3cc8ff
emit fx_spark like burst
  at 4,-3.4 after 1.8
  color #ffc4e6 #ff5aa8
emit fx_spark like burst
  at -4.2,-0.9 after 2.3
  color #e4ff8a #7be62a
emit fx_spark like burst
  at 1.6,-2.9 after 2.9
  color #efb0ff #c46bff
emit fx_spark like burst
  at -2.2,-3 after 3.4
  color #fff08a #ffb629
emit fx_spark like burst
  at 3.4,-0.8 after 4
  color #a8f0ff #3cc8ff
emit fx_spark like burst
  at -4,-3.6 after 4.2
  color #ffc4e6 #ff5aa8
emit fx_spark like burst
  at -1,-1 after 4.9
  color #e4ff8a #7be62a
emit fx_spark like burst
  at 2.6,-3 after 5.1
  color #ffd24a #ff5a3c
emit fx_spark like burst
  at -3,-1.8 after 5.3
  color #efb0ff #c46bff
