-- The main screen of the town.
local Bag = require 'hero.Bag'
local Events = require 'base.Events'
local Panel = require 'base.Panel'
local Panels = require 'base.Panels'
local PanelIds = require 'base.PanelIds'
local Places = require 'town.Places'
local Player = require 'login.Player'
local Progress = require 'base.Progress'

local MAYOR = 1

local MainPanel = Panel.class('MainPanel', 'MainUICanvas')

local buttons = {
  BtnCard = PanelIds.MAIN_ROLE_PANEL, ['Buttons/BtnPlaces'] = PanelIds.WORLD_MAP_PANEL, ['Buttons/BtnBag'] = PanelIds.BAG_PANEL,
  ['Buttons/BtnTeam'] = PanelIds.MY_TEAM, ['Buttons/BtnChat'] = PanelIds.CHAT_MAIN, ['Buttons/BtnSettings'] = PanelIds.SETTING_PANEL,
  ['Buttons/BtnGallery'] = PanelIds.TEST_UI,
}

local function go_to_mayor() MoveManager.RoleMoveToNPCAndClickAction(MAYOR, false) end

-- The steps that lead a newcomer on. `BtnNext` shows the first one that is still open.
local steps = {
  { text = '去见镇长', isOpen = function() return not Progress.has 'FIRST_VICTORY' end, go = go_to_mayor },
  { text = '换上新兵器', isOpen = Bag.hasNewWeapon, go = function() Panels.show(PanelIds.BAG_PANEL) end },
  { text = '告诉镇长', isOpen = function() return not Progress.has 'VICTORY_TOLD' end, go = go_to_mayor },
  { text = '分配资质', isOpen = function() return not Progress.has 'TRAITS' end, go = function() Panels.show(PanelIds.MAIN_ROLE_PANEL) end },
}

local function find_step()
  for _, step in ipairs(steps) do
    if step.isOpen() then return step end
  end
end

local function name_here()
  local here = ScenesManager.Instance:GetCurrentSceneID()
  for _, place in ipairs(Places) do
    if place.map == here then return place.name end
  end
  return ''
end

function MainPanel:opened()
  for path, id in pairs(buttons) do self:onClick(path, function() Panels.show(id) end) end
  -- Beside the mayor the talk opens at once and hides this panel: a second click would lead the hero away again.
  self:onClick('BtnNext', function() find_step().go() end, true)
  for _, event in ipairs { Events.PROGRESS_CHANGED, Events.BAG_CHANGED, Events.CROWD_CHANGED } do self:hear(event, self.showStep) end
  self:hear(Events.LEVEL_CHANGED, self.showLevel)
end

-- The core asks for the panel at every entry of a town, but also in a fight that comes before the first town.
function MainPanel:show()
  if ScenesManager.Instance.currSceneType == SceneType.Fight then return self:close() end
  Bag.refresh()
  self:setText('BtnCard/TxtName', Player.name)
  self:showLevel()
  self:setText('BtnCard/TxtPlace', name_here())
  SpriteManager.Instance:SetImage(self:part('BtnCard/Head', 'Image'), 'head_round_' .. Player.hero - 10000, false)
  self:showStep()
end

function MainPanel:showLevel() self:setText('BtnCard/TxtLevel', Player.level .. '级') end

function MainPanel:showStep()
  local step = find_step()
  self:find('BtnNext').Active = step ~= nil
  if step then self:setText('BtnNext/Text', step.text) end
end

return MainPanel
