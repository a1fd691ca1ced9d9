# The pages of a level.

preset sparks
  life 0.3..0.55
  speed 1.4..3
  drag 3
  size 0.16..0.36
  turn 0..90
  spin -160..160
  grow 0:0.5 0.25:1 1:0
  glow 1

# The trail of a piece on its way to its goal. It stops when the piece arrives.
effect fx_goal_trail
emit fx_twinkle fx_spark
  rate 36 for 5 life 0.25..0.45 from circle 0.2 speed 0.1..0.5 gravity -1 size 0.2..0.42 turn 0..90
  grow 0:0.3 0.3:1 1:0
  color #ffffff #fff3b0 #ffe27a
  glow 1

# A piece reaches its goal.
effect fx_goal_hit
emit fx_spark like sparks
  count 7
  from circle 0.2
  color #ffffff #fff3b0 #ffe27a
emit fx_ring
  count 1
  life 0.26
  size 0.9
  grow 0:0.3 0.6:1 1:1.15
  fade 0:0.6 1:0
  color #fff3b0
  glow 1

# A goal is met.
effect fx_goal_done
emit fx_spark like sparks
  count 16
  from circle 0.15
  speed 2..4.4
  size 0.2..0.44
  color #eaffb0 #a8ee4a #ffffff
emit fx_ray
  count 1
  life 0.6
  size 2
  spin 50
  grow 0:0.3 0.4:1 1:1.1
  fade 0:0.9 0.5:0.6 1:0
  color #e4ff9a
  glow 1
emit bit_leaf fx_leaf
  count 6
  life 0.6..0.9
  speed 2..3.4
  angle 30..150
  gravity -7
  size 0.2..0.32
  turn 0..360
  spin -300..300
  fade 0:1 0.7:1 1:0

# A star beside the score bar lights up.
effect fx_levelstar
emit fx_spark like sparks
  count 14
  from circle 0.12
  speed 1.8..4
  color #ffffff #ffe27a #ffc83a
emit fx_ring
  count 1
  life 0.4
  size 1.7
  grow 0:0.2 0.6:1 1:1.2
  fade 0:0.9 1:0
  color #ffdc4a
  glow 1
emit bit_star
  count 7
  life 0.5..0.8
  speed 2.2..3.8
  gravity -6
  size 0.14..0.24
  turn 0..360
  spin -300..300
  fade 0:1 0.7:1 1:0

effect fx_moves_added
emit fx_spark like sparks
  count 18
  from circle 0.4
  color #ffffff #d8ff8a #6bd621

# Only a few pieces are missing until the hedgehog's skill is ready.
effect fx_skill_ready
emit fx_ray
  rate 0.8 loop
  life 2.6
  size 0.8
  turn 0..360
  spin 22..30
  fade 0:0 0.3:0.45 0.7:0.45 1:0
  color #ffe27a
  glow 1
  follow
emit fx_spark
  rate 7 loop
  life 0.4..0.8
  from circle 0.42
  speed 0.2..0.6
  size 0.16..0.34
  turn 0..90
  grow 0:0 0.4:1 1:0
  color #ffffff #fff3b0
  glow 1
  follow

# Light around a selected helper, and around a suggested one.
effect fx_tool_choosen
emit fx_ray
  rate 0.8 loop
  life 2.6
  size 1.3
  turn 0..360
  spin 22..30
  fade 0:0 0.3:0.7 0.7:0.7 1:0
  color #ffe27a
  glow 1
  follow
emit fx_spark
  rate 12 loop
  life 0.5..0.9
  from circle 0.85
  speed 0.2..0.7
  size 0.2..0.42
  turn 0..90
  grow 0:0 0.4:1 1:0
  color #ffffff #fff3b0
  glow 1
  follow

effect fx_daojushiyongtishi
emit fx_glow
  rate 1.25 loop
  life 1.4
  size 2.6
  grow 0:0.8 0.5:1.15 1:0.8
  fade 0:0 0.5:0.8 1:0
  color #fff0a0
  glow 1
  follow
emit fx_spark
  rate 10 loop
  life 0.5..0.9
  from circle 0.8
  speed 0.2..0.7
  size 0.2..0.4
  turn 0..90
  grow 0:0 0.4:1 1:0
  color #ffffff #fff3b0
  glow 1
  follow

preset confetti
  life 1.6..2.8
  gravity -13
  drag 1
  size 0.4..0.75
  turn 0..360
  spin -360..360
  color #ff4338 #ffdc24 #6bd621 #26b4ff #b64bf0 #ff8ac2
  fade 0:1 0.85:1 1:0

# Fireworks over the whole screen, one after the other: a ball of sparks, an inner ring of stars, and a flash.
preset burst
  count 54
  life 0.8..1.35
  from circle 0.15
  speed 7.5..9.5
  drag 2.5
  gravity -2.6
  size 0.42..0.8
  turn 0..90
  spin -90..90
  grow 0:0.7 0.15:1 0.7:0.7 1:0
  glow 1
preset core
  count 14
  life 0.7..1.1
  speed 3.4..4.6
  drag 2.2
  gravity -3
  size 0.3..0.5
  turn 0..360
  spin -240..240
  grow 0:1 0.7:0.9 1:0
preset flash
  count 1
  life 0.45
  size 7
  grow 0:0.2 0.3:1 1:1.3
  fade 0:1 1:0
  glow 1

effect fx_ui_shengliyanhua
emit fx_spark like burst
  at -2.8,4.6 after 0
  color #ffffff #ff8a7a #ff4338
emit bit_star like core
  at -2.8,4.6 after 0
emit fx_glow like flash
  at -2.8,4.6 after 0
  color #ff9a8a
emit fx_spark like burst
  at 2.9,6 after 0.3
  color #ffffff #ffe27a #ffb629
emit bit_star like core
  at 2.9,6 after 0.3
emit fx_glow like flash
  at 2.9,6 after 0.3
  color #ffe27a
emit fx_spark like burst
  at -0.4,2.4 after 0.62
  color #ffffff #a8f0ff #26b4ff
emit bit_star like core
  at -0.4,2.4 after 0.62
emit fx_glow like flash
  at -0.4,2.4 after 0.62
  color #a8f0ff
emit fx_spark like burst
  at -3,0.4 after 0.95
  color #ffffff #d8ff8a #6bd621
emit bit_star like core
  at -3,0.4 after 0.95
emit fx_glow like flash
  at -3,0.4 after 0.95
  color #d8ff8a
emit fx_spark like burst
  at 3.1,1.6 after 1.22
  color #ffffff #efb0ff #b64bf0
emit bit_star like core
  at 3.1,1.6 after 1.22
emit fx_glow like flash
  at 3.1,1.6 after 1.22
  color #efb0ff
emit fx_spark like burst
  at 0,6.6 after 1.5
  color #ffffff #ffd3e6 #ff7ab8
emit bit_star like core
  at 0,6.6 after 1.5
emit fx_glow like flash
  at 0,6.6 after 1.5
  color #ffd3e6
emit fx_confetti_1 fx_confetti_2 fx_confetti_3 like confetti
  count 90
  at 0,-9.4
  from box 9,0.2
  speed 14..23
  angle 72..108

# Confetti from both lower corners when the last star has landed.
effect fx_confetti_shot
emit fx_confetti_1 fx_confetti_2 fx_confetti_3 like confetti
  count 70
  at -5.2,0
  speed 22..36
  angle 66..84
emit fx_confetti_1 fx_confetti_2 fx_confetti_3 like confetti
  count 70
  at 5.2,0
  speed 22..36
  angle 96..114

# A big star has landed.
effect fx_ui_shenglixingxing
emit fx_ring
  count 1
  life 0.42
  size 4.6
  grow 0:0.2 0.5:1 1:1.2
  fade 0:1 0.4:0.7 1:0
  color #ffe27a
  glow 1
emit fx_glow
  count 1
  life 0.45
  size 5.4
  grow 0:0.4 0.3:1 1:1.1
  fade 0:0.9 1:0
  color #fff0a0
  glow 1
emit fx_spark like sparks
  count 26
  from ring 1
  speed 3..8
  life 0.4..0.8
  size 0.25..0.7
  color #ffffff #ffe27a #ffc83a
emit bit_star
  count 12
  life 0.7..1.1
  from circle 0.8
  speed 4.5..8
  gravity -12
  size 0.26..0.46
  turn 0..360
  spin -360..360
  fade 0:1 0.7:1 1:0
