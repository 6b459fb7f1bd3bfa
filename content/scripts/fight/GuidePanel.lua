-- Shows whoever has not won yet what to press next.
local Panel = require 'base.Panel'
local Player = require 'login.Player'

local GuidePanel = Panel.class('GuidePanel', 'FirstUICanvas')

local LOOK, SWELL, SECONDS = 0.1, 1.12, 0.45
-- So near an enemy can be struck, by sword or by fire; a leap of the strongest carries farther.
local REACH, LEAP = { [10001] = 4, [10002] = 7 }, 8
-- Corners as near as this are behind him.
local STEP = 0.5
-- A roll within this time of a leap's beginning takes the hero past it.
local WARNING = 0.8
-- A few strokes, then one skill, then strokes again.
local STROKES, SKILL = 2.5, 1.5
-- How much wider than its button the ring is.
local WIDTH = 1.45
local ENEMY, STRONG = 4, 3

local BUTTONS = 'UIFight/SkillButtons/'
local STICK = { path = 'Joystick', words = '推动圆盘，或按 W A S D，朝箭头走' }
local SWORD = { path = BUTTONS .. 'btnNormal', words = '按住不放，连续出招' }
local ROLL = { path = BUTTONS .. 'btnJump', words = '对手要出手了，快躲！' }
local SKILLS = {}
for i = 1, 4 do SKILLS[i] = { path = BUTTONS .. 'btnSkill' .. i, words = '图标亮了，点一下放绝招' } end

function GuidePanel:opened()
  self.now, self.blows, self.skill = 0, {}, 0
  self.turn, self.turnEnds = SWORD, STROKES
  local ring = self:part('Mark/Ring', 'UiRect')
  TweenTools.DoPingPongScaleForLua(ring, Vector3(1, 1, 1), Vector3(SWELL, SWELL, 1), SECONDS)
  self:keep(function() TweenTools.StopTweenForLua(ring) end)
  local timer = TimerForLua()
  timer:BeginTimerBeat(LOOK, function()
    self.now = self.now + LOOK
    self:point(self:choose())
  end)
  self:keep(function() timer:StopTimer() end)
end

-- The button for the moment, and for the stick also where to go. Nothing while there is nothing to do, or the hero fights alone.
function GuidePanel:choose()
  local hero = EntityManager.Instance.EntityRole
  if not hero or hero.IsDead or self:isOn 'UIFight/SkillButtons/Auto/Hang_1' then return end
  local way, distance, isLeaping = self:findEnemy(hero)
  if not way then return end
  if isLeaping and self:isLit(ROLL) then return ROLL end
  if distance > REACH[Player.hero] then return STICK, self:findWay(hero.position, way) end
  return self:takeTurn()
end

-- Round walls and through gates; straight on where nobody can walk.
function GuidePanel:findWay(place, way)
  for _, corner in ipairs(MoveManager.GetNavMeshPathCorners(place + way) or {}) do
    local to = corner - place
    if math.abs(to.x) + math.abs(to.z) > STEP then return to end
  end
  return way
end

function GuidePanel:takeTurn()
  local isUsed = self.turn ~= SWORD and not self:isLit(self.turn)
  if isUsed or self.now >= self.turnEnds then
    self.turn = self.turn == SWORD and self:findSkill() or SWORD
    self.turnEnds = self.now + (self.turn == SWORD and STROKES or SKILL)
  end
  return self.turn
end

-- The next one that can be used, each in its turn.
function GuidePanel:findSkill()
  for i = 1, #SKILLS do
    local place = (self.skill + i - 1) % #SKILLS + 1
    if self:isLit(SKILLS[place]) then
      self.skill = place
      return SKILLS[place]
    end
  end
end

-- Towards the nearest one, how far that is, and whether a strong one just leaps at the hero.
function GuidePanel:findEnemy(hero)
  local place, way, nearest, isLeaping = hero.position, nil, math.huge, false
  for _, other in ipairs(EntityManager.Instance:GetAllEntity()) do
    if other.camp == ENEMY and other.isBorn and not other.IsDead then
      local to = other.position - place
      local distance = math.sqrt(to.x * to.x + to.z * to.z) - other.radius
      if distance < nearest then way, nearest = to, distance end
      if other.power >= STRONG and distance < LEAP and self:hasBegun(other) then isLeaping = true end
    end
  end
  return way, nearest, isLeaping
end

-- Whether somebody began a blow a moment ago.
function GuidePanel:hasBegun(enemy)
  if not enemy:IsSkillExecuting() then
    self.blows[enemy.gid] = nil
    return false
  end
  self.blows[enemy.gid] = self.blows[enemy.gid] or self.now
  return self.now - self.blows[enemy.gid] < WARNING
end

function GuidePanel:isOn(path)
  local object = ViewTree.MainUICanvas:Find(path)
  return object and object.Active
end

-- As the player sees it: nothing shades the button.
function GuidePanel:isLit(step)
  local button = ViewTree.MainUICanvas:Find(step.path)
  if not button or not button.Active then return false end
  for _, shade in ipairs { 'Useless', 'Mana', 'Lock' } do
    if button:Find(shade).Active then return false end
  end
  return not Panel.partOf(button, 'Mask', 'Image').Enabled
end

function GuidePanel:point(step, way)
  local mark, words = self:find 'Mark', self:find 'Words'
  local target = step and ViewTree.MainUICanvas:Find(step.path)
  mark.Active, words.Active = target ~= nil, target ~= nil
  if not target then return end
  self:setText('Words/Text', step.words)
  local rect = UtilsForUI.GetComponent(target, 'UiRect')
  self:part('Mark', 'UiRect').SizeOffset = rect.Size * WIDTH
  mark.Position = target.Position
  local arrow = self:find 'Mark/Way'
  arrow.Active = way ~= nil
  -- All cameras of this game look along z.
  if way then arrow.LocalAngles = Vector3(0, 0, -math.deg(math.atan2(way.x, way.z))) end
end

return GuidePanel
