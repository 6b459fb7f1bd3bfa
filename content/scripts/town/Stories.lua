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
    if ended then ended() end
  end)
  Daylight.holdNight(true)
  -- The core hides it too, but only once the story is loaded.
  Overlay.show(false)
  stories:PlayStory(number)
end

return Stories
