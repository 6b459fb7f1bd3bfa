-- How far the next level is.
local Panel = require 'base.Panel'
local Player = require 'login.Player'

local FULL = 1000

local ExpPanel = Panel.class('ExpPanel', 'MainUICanvas')

function ExpPanel:show()
  self:part('Bar/Fill', 'UiRect').AnchorMax = Vector2(math.min(Player.exp / FULL, 1), 1)
end

return ExpPanel
