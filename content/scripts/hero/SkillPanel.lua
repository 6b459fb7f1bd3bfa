-- The hero's skills. A figure of the hero shows the chosen one again and again.
local Bag = require 'hero.Bag'
local Figure = require 'base.Figure'
local Panel = require 'base.Panel'
local Player = require 'login.Player'

-- In the order of their buttons.
local SKILLS = {
  [10001] = {
    { id = 1001, name = '青竹剑法', icon = 'skill_1001' }, { id = 1002, name = '回风刃', icon = 'skill_1007' },
    { id = 1003, name = '追叶镖', icon = 'skill_1008' }, { id = 1004, name = '穿竹', icon = 'skill_1006' },
    { id = 1005, name = '竹影护身', icon = 'skill_1005' }, { id = 1009, name = '翻滚', icon = 'skill_1009' },
  },
  [10002] = {
    { id = 1101, name = '火弹', icon = 'skill_1101' }, { id = 1102, name = '流火', icon = 'skill_1102' },
    { id = 1103, name = '灯火雨', icon = 'skill_1108' }, { id = 1104, name = '唤灯狐', icon = 'skill_1106' },
    { id = 1105, name = '归灯', icon = 'skill_1107' }, { id = 1109, name = '闪身', icon = 'skill_1109' },
  },
}
-- Some weapons replace the hero's attack by their own, as `AttacksOfWeapons` in the server says.
local ATTACKS = {
  [102] = { id = 1111, name = '灯火三点', icon = 'skill_1101' }, [103] = { id = 1011, name = '断水剑法', icon = 'skill_1001' },
}
local LEVEL, KEY, TARGET_KEY = 1, 'SkillPanel', 'SkillTarget'
-- The hero stands half sideways, so that projectiles cross the picture.
local FACING, UNITS, PAUSE = Vector3(0, 150, 0), 100, 0.8
local STRAW_MAN = 113
local MONSTER, HEROES, ENEMIES, WALL = 7, 1, 4, 6

local SkillPanel = Panel.class('SkillPanel', 'SecondUICanvas')

function SkillPanel:opened()
  self:onClick('Window/BtnClose', self.close)
  -- The next scene removes the straw man, and may have enemies that the figure would hit.
  self:hear(CoreEvent.SCENE_START_CHANGE_SCENE, self.close)
  self:showHero()
  for i, skill in ipairs(SKILLS[Player.hero]) do self:addSkill(i == 1 and ATTACKS[Bag.findWorn()] or skill, i == 1) end
end

function SkillPanel:showHero()
  local stand = Figure.raise(self, 'Window/Stage/Hero', UNITS)
  stand.Angles = FACING
  local request = UIModelData()
  request.key, request.parent, request.lookDataForLua = KEY, stand, Figure.ownLook()
  self.hero = UtilsForUI.AddComponent(stand, 'UISkillModel')
  self.hero:Init(stand, Player.hero, request)
  self:keep(function() self.hero:Dispose() end)
  -- In a fight the straw man would be one more enemy for the hero outside.
  if ScenesManager.Instance.currSceneType ~= SceneType.Fight then self:showTarget(request) end
  local rest = TimerForLua()
  rest:BeginTimerBeat(PAUSE, function() self:perform() end)
  self:keep(function() rest:StopTimer() end)
end

-- The straw man that skills aim at. Skills ignore figures of panels, so it is made an enemy monster of the scene.
function SkillPanel:showTarget(hero)
  local models, scenes = UIModelManager.Instance, ScenesManager.Instance
  local stage, place = self:find 'Window/Stage/Hero/Stage', self:find 'Window/Stage/Hero/Stage/Stand/Target'
  -- On the wall layer the straw man stops straight projectiles; in the world's middle it is hit by those thrown at a place.
  place.Layer, stage.Position = WALL, stage.Position - Vector3(place.Position.x, 0, place.Position.z)
  local request = UIModelData()
  request.key, request.parent, request.lookDataForLua = TARGET_KEY, place, Figure.lookOf(STRAW_MAN)
  request.entityType, request.attrId = hero.entityType, hero.attrId
  local target = scenes:GetEntityWithLua(models:ShowModel(request).Name)
  self:keep(function() models:DisposeModel(TARGET_KEY) end)
  target.entityData.isUIEntity, target.entityData.entityType, target.camp = false, MONSTER, ENEMIES
  scenes:GetEntityWithLua(models:ShowModel(hero).Name).camp = HEROES
end

function SkillPanel:addSkill(skill, isFirst)
  local row = self:copyRow 'Window/Skills/Content/TogSkill'
  SpriteManager.Instance:SetImage(Panel.partOf(row, 'Icon', 'Image'), skill.icon, false)
  Panel.partOf(row, 'Text', 'Text').Text = skill.name
  local toggle = UtilsForUI.GetComponent(row, 'Toggle')
  UIEventHandler.AddToggleListener(toggle, function(_, isOn)
    if isOn then self:choose(skill) end
  end)
  if not isFirst then return end
  toggle:SetQuietly(true)
  self:choose(skill)
end

function SkillPanel:choose(skill)
  self.chosen = skill
  self:setText('Window/Card/TxtName', skill.name)
  self:setText('Window/Card/TxtWords', ConfigTools.GetSkillDes(ConfigTools.GetSkill(skill.id .. ',' .. LEVEL)))
  self:perform()
end

-- A skill that the figure is still showing is not cut short.
function SkillPanel:perform()
  self.hero:UseSkill(self.chosen.id, LEVEL)
end

return SkillPanel
