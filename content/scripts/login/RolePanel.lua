-- Who is logged in.
local Panel = require 'base.Panel'
local Player = require 'login.Player'
local Servers = require 'login.Servers'

local RolePanel = Panel.class('RolePanel', 'MainUICanvas')

function RolePanel:opened()
  self:setText('Card/TxtName', Player.name)
  self:setText('Card/TxtLevel', Player.level .. '级')
  self:setText('Card/TxtServer', Servers.chosen.server_name)
end

return RolePanel
