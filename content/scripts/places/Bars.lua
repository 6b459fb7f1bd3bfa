-- Bars over people are written anew every second, since a figure may load later than the message about it.
local Events = require 'base.Events'

local Bars = {}
local shows = {}
local beat = TimerForLua()

-- Runs the function for as long as the hero is on that map.
function Bars.keep(scene, show) shows[scene] = show end

Events.on(CoreEvent.SCENE_ENTER_SCENE, function()
  beat:StopTimer()
  local scenes = ScenesManager.Instance
  local show = scenes.IsInCity and shows[scenes:GetCurrentSceneID()]
  if show then beat:BeginTimerBeat(1, show) end
end)

Events.on(CoreEvent.SCENE_START_CHANGE_SCENE, function() beat:StopTimer() end)

return Bars
