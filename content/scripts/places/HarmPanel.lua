-- The damage that the player has done to the world boss.
local Panel = require 'base.Panel'

local HarmPanel = Panel.class('HarmPanel', 'MainUICanvas')

function HarmPanel:show(harm) self:setText('TxtHarm', ('%d'):format(harm)) end

return HarmPanel
