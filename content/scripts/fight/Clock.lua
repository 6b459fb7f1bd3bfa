-- Once a fight is decided, its clock stands still.
local Events = require 'base.Events'

Events.on('m_fight_result_toc', function()
  local clock = ViewTree.MainUICanvas:Find 'UIFight/Pause/timer/txtTimer'
  if clock then CoreDispatcher.Dispatch(CoreEvent.FIGHT_MAIN_UI_TIME_STRING, UtilsForUI.GetComponent(clock, 'Text').Text) end
end)
