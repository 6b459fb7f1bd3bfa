-- The town's day: light and dark rest for a while and change places slowly. Stories are told by night, whatever the hour.
local Events = require 'base.Events'

local BEAT, REST, SLIDE = 0.25, 100, 100
local HALF = REST + SLIDE

local Daylight = {}
-- The game begins at night, when the lanterns burn.
local hour, isHeld = 0, false

-- 0 by day, 1 by night.
local function darkness()
  if isHeld then return 1 end
  local share = math.max(hour % HALF - REST, 0) / SLIDE
  return hour < HALF and 1 - share or share
end

local function shine()
  local scene = ScenesManager.Instance.currentScene
  if scene then scene:SetSceneLightmapManully(darkness()) end
end

function Daylight.holdNight(isNight)
  isHeld = isNight
  shine()
end

local clock = TimerForLua()

Events.on(CoreEvent.SCENE_ENTER_SCENE, function()
  shine()
  clock:StopTimer()
  clock:BeginTimerBeat(BEAT, function()
    hour = (hour + BEAT) % (2 * HALF)
    shine()
  end)
end)

return Daylight
