# Bursts that are used in many places. They are short, bright and look like the material that broke.
effect fx_poof
emit fx_smoke
  count 8
  life 0.35..0.6
  from circle 0.15
  speed 1..2
  drag 3
  size 0.2..0.4
  turn 0..360
  spin -60..60
  grow 0:0.4 0.4:1 1:1.2
  fade 0:0.8 0.4:0.6 1:0

effect fx_confetti
emit fx_confetti_1 fx_confetti_2 fx_confetti_3
  count 70
  life 1.6..3
  from box 6,0.2
  speed 6..13
  angle 70..110
  gravity -9
  drag 1.2
  size 0.25..0.5
  turn 0..360
  spin -360..360
  color #ff4338 #ffdc24 #6bd621 #26b4ff #b64bf0 #ff8ac2
  fade 0:1 0.85:1 1:0

effect fx_confetti_rain
emit fx_confetti_1 fx_confetti_2 fx_confetti_3
  rate 22 loop
  life 4..6
  from box 11,0.5
  speed 0.6..1.6
  angle 250..290
  gravity -0.4
  size 0.22..0.45
  turn 0..360
  spin -200..200
  color #ff4338 #ffdc24 #6bd621 #26b4ff #b64bf0 #ff8ac2
  fade 0:0 0.08:1 0.9:1 1:0
