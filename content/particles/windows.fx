# Light behind awards, and trails of coins.

# Short-lived, so that it disappears soon after its coin.
effect fx_common_trail01
emit fx_spark
  rate 40 loop
  life 0.18..0.28
  from circle 0.12
  speed 0..0.4
  size 0.25..0.55
  turn 0..90
  grow 0:1 1:0.2
  fade 0:0.9 1:0
  color #fff3b0 #ffdc24 #ffffff
  glow 1
emit fx_glow
  rate 45 loop
  life 0.22
  size 0.55
  grow 0:1 1:0.2
  fade 0:0.6 1:0
  color #ffc83a
  glow 1

effect fx_ui_continue
emit fx_glow
  rate 1.1 loop
  life 1.8
  size 3.4
  grow 0:0.8 0.5:1.15 1:0.8
  fade 0:0 0.5:0.5 1:0
  color #ffe27a
  glow 1
  follow
emit fx_spark
  rate 5 loop
  life 0.7..1.2
  from box 5,0.9
  speed 0.1..0.4
  angle 80..100
  size 0.2..0.5
  turn 0..90
  spin -60..60
  grow 0:0 0.4:1 1:0
  color #ffffff #fff3b0
  glow 1
  follow

effect fx_ui_reward_default
emit award_shine
  rate 0.7 loop
  life 2.8
  size 3.2
  turn 0..360
  spin 14..20
  fade 0:0 0.3:0.14 0.7:0.14 1:0
  glow 1
  follow
emit fx_spark
  rate 3 loop
  life 0.5..0.9
  from circle 1.1
  size 0.2..0.45
  grow 0:0 0.4:1 1:0
  color #ffffff #fff3b0
  glow 1
  follow

# A coin has landed in its counter.
effect fx_fly_gold_fankui
emit fx_glow
  count 1
  life 0.3
  size 0.8
  grow 0:0.5 0.4:1.1 1:1.2
  fade 0:0.6 1:0
  color #ffe27a
  glow 1
emit fx_spark
  count 9
  life 0.3..0.55
  from circle 0.2
  speed 1.5..3.2
  drag 3
  size 0.25..0.5
  turn 0..90
  grow 0:1 1:0
  color #ffffff #fff3b0 #ffdc24
  glow 1

# The light behind a single award.
effect fx_common_award_light
emit award_light
  rate 0.5 loop
  life 6
  size 10
  turn 0..360
  spin 8
  fade 0:0 0.25:0.12 0.75:0.12 1:0
  glow 1
  follow
emit award_glow
  rate 0.8 loop
  life 2.5
  size 7
  grow 0:0.9 0.5:1.06 1:0.9
  fade 0:0 0.4:0.14 1:0
  glow 1
  follow

# The moment when the award appears.
effect fx_common_award_light_In
emit award_flash
  count 1
  life 0.25
  size 6.5
  grow 0:0.4 0.4:1 1:1.15
  fade 0:0.9 0.4:0.5 1:0
  glow 1
emit fx_spark
  count 22
  life 0.4..0.8
  from circle 1
  speed 3..7
  drag 3
  size 0.4..0.9
  turn 0..90
  grow 0:1 1:0
  color #ffffff #fff3b0 #ffdc24
  glow 1
emit fx_confetti_1 fx_confetti_2 fx_confetti_3
  count 24
  life 0.9..1.6
  from circle 0.8
  speed 4..8
  gravity -9
  drag 1.2
  size 0.25..0.5
  turn 0..360
  spin -360..360
  color #ff4338 #ffdc24 #6bd621 #26b4ff #b64bf0 #ff8ac2
  fade 0:1 0.8:1 1:0

# The same, but smaller, for one of several awards.
effect fx_common_award_light_In02
emit award_flash
  count 1
  life 0.25
  size 4
  grow 0:0.4 0.4:1 1:1.15
  fade 0:0.9 0.5:0.6 1:0
  glow 1
emit fx_spark
  count 10
  life 0.3..0.6
  from circle 0.5
  speed 2..4.5
  drag 3
  size 0.3..0.6
  turn 0..90
  grow 0:1 1:0
  color #ffffff #fff3b0
  glow 1

# Light gathers in a box that is about to open.
effect fx_ui_xingxingbaoxiang_xuli
emit fx_glow
  count 1
  life 0.3
  size 6
  grow 0:1.4 1:0.3
  fade 0:0 0.7:0.9 1:1
  color #fff0a0
  glow 1
emit fx_spark
  count 20
  life 0.22..0.3
  from ring 2.8
  speed -9..-7
  size 0.3..0.7
  grow 0:0.4 1:1
  fade 0:0 0.3:1 1:0.6
  color #ffffff #fff3b0
  glow 1

effect fx_ui_xingxingbaoxiang_open
emit award_flash
  count 1
  life 0.28
  size 7.5
  grow 0:0.4 0.35:1 1:1.2
  fade 0:1 0.3:0.6 1:0
  glow 1
emit fx_ring
  count 1
  life 0.4
  size 7
  grow 0:0.2 0.6:1.1 1:1.3
  fade 0:0.8 1:0
  glow 0.9
emit icon_coin
  count 12
  life 0.7..1.1
  from circle 0.6
  speed 6..11
  angle 50..130
  gravity -16
  size 0.35..0.6
  turn -40..40
  spin -300..300
  fade 0:1 0.85:1 1:0
emit fx_confetti_1 fx_confetti_2 fx_confetti_3
  count 44
  life 1..2
  from circle 0.6
  speed 6..13
  angle 40..140
  gravity -10
  drag 1
  size 0.3..0.55
  turn 0..360
  spin -360..360
  color #ff4338 #ffdc24 #6bd621 #26b4ff #b64bf0 #ff8ac2
  fade 0:1 0.85:1 1:0

# Treasure sparkles while it is offered.
effect fx_treasure
emit fx_twinkle
  rate 3 loop
  life 0.7..1.1
  from circle 1.7
  size 0.35..0.7
  turn -30..30
  spin -40..40
  grow 0:0 0.35:1 1:0
  color #ffffff #fff3b0
  glow 1

# Stars that light up around a heart.
effect fx_UI_glowstars_default
emit fx_twinkle
  rate 4 loop
  life 0.8..1.3
  from ring 2.2
  speed 0.05..0.2
  size 0.6..1.1
  turn -30..30
  spin -40..40
  grow 0:0 0.4:1 1:0
  color #ffffff #ffffff #ffc83a

# Bubbles of a pond behind glass.
effect fx_bubbles_rise
emit fx_bubble
  rate 2.4 loop
  life 3.5..5
  from box 8,0.3
  speed 0.9..1.4
  angle 84..96
  size 0.12..0.3
  fade 0:0 0.1:0.8 0.8:0.6 1:0
  follow
