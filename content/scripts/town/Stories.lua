-- Plays cutscenes.
local Daylight = require 'town.Daylight'

local Stories = {}

function Stories.play(number, ended)
  local stories = MCStoryCtrl.instance
  stories:AddOnFinish(function()
    Daylight.holdNight(false)
    if ended then ended() end
  end)
  Daylight.holdNight(true)
  stories:PlayStory(number)
end

return Stories
