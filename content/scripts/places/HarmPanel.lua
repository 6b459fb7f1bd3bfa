-- How much the player has done to the beast that all fight.
local Panel = require 'base.Panel'

local HarmPanel = Panel.class('HarmPanel', 'MainUICanvas')

function HarmPanel:show(harm) self:setText('TxtHarm', ('%d'):format(harm)) end

return HarmPanel
