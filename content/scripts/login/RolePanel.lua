-- Who is logged in.
local Panel = require 'base.Panel'
local Panels = require 'base.Panels'
local PanelIds = require 'base.PanelIds'
local Player = require 'login.Player'
local Servers = require 'login.Servers'

local RolePanel = Panel.class('RolePanel', 'MainUICanvas')

function RolePanel:opened()
  self:setText('Card/TxtName', Player.name)
  self:setText('Card/TxtLevel', Player.level .. '级')
  self:setText('Card/TxtServer', Servers.chosen.server_name)
  self:onClick('BtnGallery', function() Panels.show(PanelIds.TEST_UI) end)
end

return RolePanel
