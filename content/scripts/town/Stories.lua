-- Plays cutscenes.
local Daylight = require 'town.Daylight'
local Overlay = require 'town.Overlay'

-- Seconds after which a story that has not begun never will: its file is missing or damaged.
local PATIENCE = 4

local Stories = { isTelling = false }
local patience = TimerForLua()

local function clear_stage()
  patience:StopTimer()
  Stories.isTelling = false
  Daylight.holdNight(false)
  Overlay.show(true)
end

-- `ended` is called after the story, unless a change of scene has cut it off.
function Stories.play(number, ended)
  local stories = MCStoryCtrl.instance
  Stories.isTelling = true
  stories:AddOnFinish(function()
    clear_stage()
    if ended and not ScenesManager.Instance.IsLoading then ended() end
  end)
  Daylight.holdNight(true)
  -- The core hides it too, but only once the story is loaded.
  Overlay.show(false)
  patience:BeginTimerDelay(PATIENCE, function()
    if ViewTree.UICamera.Object.Active then clear_stage() end
  end)
  stories:PlayStory(number)
end

return Stories
