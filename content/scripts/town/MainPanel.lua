-- What stands on the screen in the town.
local Events = require 'base.Events'
local Panel = require 'base.Panel'
local Panels = require 'base.Panels'
local PanelIds = require 'base.PanelIds'
local Player = require 'login.Player'
local Progress = require 'base.Progress'
local Servers = require 'login.Servers'

local MAYOR = 1

local MainPanel = Panel.class('MainPanel', 'MainUICanvas')

local buttons = {
  Card = PanelIds.MAIN_ROLE_PANEL, ['Buttons/BtnPlaces'] = PanelIds.WORLD_MAP_PANEL, ['Buttons/BtnBag'] = PanelIds.BAG_PANEL,
  ['Buttons/BtnTeam'] = PanelIds.MY_TEAM, ['Buttons/BtnChat'] = PanelIds.CHAT_MAIN, ['Buttons/BtnSettings'] = PanelIds.SETTING_PANEL,
  ['Buttons/BtnGallery'] = PanelIds.TEST_UI,
}

function MainPanel:opened()
  for path, id in pairs(buttons) do self:onClick(path, function() Panels.show(id) end) end
  self:onClick('BtnNext', function() MoveManager.RoleMoveToNPCAndClickAction(MAYOR, false) end)
  self:hear(Events.PROGRESS_CHANGED, self.show)
end

-- The core asks for the panel at every entry of a town, but also in a fight that comes before the first one.
function MainPanel:show()
  if ScenesManager.Instance.currSceneType == SceneType.Fight then return self:close() end
  self:setText('Card/TxtName', Player.name)
  self:setText('Card/TxtLevel', Player.level .. '级')
  -- A town may open before any server was chosen.
  self:setText('Card/TxtServer', Servers.chosen and Servers.chosen.server_name or '')
  SpriteManager.Instance:SetImage(self:part('Card/Head', 'Image'), 'head_round_' .. Player.hero - 10000, false)
  self:find('BtnNext').Active = not Progress.has 'FIRST_VICTORY'
  self:setText('BtnNext/Text', '去见镇长')
end

return MainPanel
