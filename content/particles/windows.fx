# What glows behind awards and follows coins.

# Short-lived, so that it is gone soon after its coin.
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
emit fx_glow
  rate 1.4 loop
  life 1.6
  size 2.4
  grow 0:0.85 0.5:1.1 1:0.85
  fade 0:0 0.5:0.55 1:0
  color #fff0a0
  glow 1
  follow
emit fx_ray
  rate 0.8 loop
  life 2.8
  size 2.6
  turn 0..360
  spin 18..26
  fade 0:0 0.3:0.5 0.7:0.5 1:0
  color #fff0a0
  glow 1
  follow
emit fx_spark
  rate 4 loop
  life 0.5..0.9
  from circle 0.9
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
