-- Plays cutscenes.
local Daylight = require 'town.Daylight'
local Overlay = require 'town.Overlay'

local Stories = { isTelling = false }

function Stories.play(number, ended)
  local stories = MCStoryCtrl.instance
  Stories.isTelling = true
  stories:AddOnFinish(function()
    Stories.isTelling = false
    Daylight.holdNight(false)
    Overlay.show(true)
    -- A change of scene ends the story too. What was to follow would lie over the next scene.
    if ended and not ScenesManager.Instance.IsLoading then ended() end
  end)
  Daylight.holdNight(true)
  -- The core hides it too, but only once the story is loaded.
  Overlay.show(false)
  stories:PlayStory(number)
end

return Stories
