-- The town's day: light and dark rest for a while and change places slowly. Stories are told by night, whatever the hour.
local Events = require 'base.Events'

local BEAT, REST, SLIDE = 1, 100, 100
local HALF = REST + SLIDE

local Daylight = {}
local openTime, isHeld = nil, false

-- 0 by day, 1 by night.
local function darkness()
  if isHeld or not openTime then return 1 end
  local hour = (Global.Instance.ServerNowTime - openTime) % (2 * HALF)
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
  clock:BeginTimerBeat(BEAT, shine)
end)

-- The first night began when the server opened, so all players have the same hour.
Events.on('m_client_enter_game_toc', function(enter) openTime = tonumber(enter.server_open_time) end)

return Daylight
