-- Shows a player who has not won yet what to press next.
local Panel = require 'base.Panel'
local Panels = require 'base.Panels'
local PanelIds = require 'base.PanelIds'
local Player = require 'login.Player'

local GuidePanel = Panel.class('GuidePanel', 'FirstUICanvas')

local LOOK, SWELL, SECONDS = 0.1, 1.12, 0.45
-- How far each hero's attack reaches, by sword or by fire, and how far the strongest enemies leap.
local REACH, LEAP = { [10001] = 4, [10002] = 7 }, 8
-- Corners of a path that are nearer than this count as passed.
local STEP = 0.5
-- Seconds from the start of a monster's skill to its hit. The lion's roar does no damage.
local LION_STAMP, LION_ROAR = 3002, 3003
local HIT_TIME, HIT_TIMES = 0.9, { [LION_STAMP] = 1.2, [LION_ROAR] = 0 }
-- The hint to roll shows between these times before the hit. A roll that begins sooner is over by then.
local SOON, TOO_LATE = 0.7, 0.1
-- So many seconds of strokes, then one skill, then strokes again. Each hint stays until the player has done it.
local STROKES = 2.5
-- How much wider than its button the ring is.
local WIDTH = 1.45
local ENEMY, STRONG, MONSTER = 4, 3, 7

local BUTTONS = 'UIFight/SkillButtons/'
local STICK = { path = 'Joystick', words = '推动圆盘，或按 W A S D，朝箭头走' }
local SWORD = { path = BUTTONS .. 'btnNormal', words = '按住不放，连续出招' }
local ROLL = { path = BUTTONS .. 'btnJump', words = '对手要出手了，快躲！' }
local SKILLS = {}
for i = 1, 4 do SKILLS[i] = { path = BUTTONS .. 'btnSkill' .. i, words = '图标亮了，点一下放绝招' } end

function GuidePanel:opened()
  self.now, self.begins, self.skill = 0, {}, 0
  self.turn, self.strokes, self.lit = SWORD, 0, 0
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

-- The button to press now, and for the stick also the direction. Nil when there is nothing to do, in auto-fight, and while the
-- chat takes the buttons' place.
function GuidePanel:choose()
  if Panels.find(PanelIds.CHAT_MAIN) then return end
  local hero = EntityManager.Instance.EntityRole
  if not hero or hero.IsDead or self:isOn 'UIFight/SkillButtons/Auto/Hang_1' then return end
  local way, distance, isLeaping = self:findEnemy(hero)
  if not way then return end
  if isLeaping and self:isLit(ROLL) then return ROLL end
  if distance > REACH[Player.hero] then return STICK, self:findWay(hero.position, way) end
  return self:takeTurn(hero)
end

-- The direction to walk: along the path round walls and through gates, or straight on where there is no path.
function GuidePanel:findWay(place, way)
  for _, corner in ipairs(MoveManager.GetNavMeshPathCorners(place + way) or {}) do
    local to = corner - place
    if math.abs(to.x) + math.abs(to.z) > STEP then return to end
  end
  return way
end

function GuidePanel:takeTurn(hero)
  local before = self.lit
  self.lit = self:countLit()
  if self.turn == SWORD then
    if hero:IsSkillExecuting() then self.strokes = self.strokes + LOOK end
    if self.strokes >= STROKES then self.turn = self:findSkill() or SWORD end
  -- Any skill will do, not only the marked one.
  elseif self.lit < before or not self:isLit(self.turn) then
    self.turn, self.strokes = SWORD, 0
  end
  return self.turn
end

function GuidePanel:countLit()
  local count = 0
  for _, skill in ipairs(SKILLS) do count = count + (self:isLit(skill) and 1 or 0) end
  return count
end

-- The next skill that can be used; each gets its turn.
function GuidePanel:findSkill()
  for i = 1, #SKILLS do
    local place = (self.skill + i - 1) % #SKILLS + 1
    if self:isLit(SKILLS[place]) then
      self.skill = place
      return SKILLS[place]
    end
  end
end

-- The way to the nearest enemy, its distance, and whether a strong monster is about to hit the hero.
-- Other heroes strike all the time: if their skills counted, the player would never be told to strike back.
function GuidePanel:findEnemy(hero)
  local place, way, nearest, isLeaping = hero.position, nil, math.huge, false
  for _, other in ipairs(EntityManager.Instance:GetAllEntity()) do
    if other.camp == ENEMY and other.isBorn and not other.IsDead then
      local to = other.position - place
      local distance = math.sqrt(to.x * to.x + to.z * to.z) - other.radius
      if distance < nearest then way, nearest = to, distance end
      if other.entityType == MONSTER and other.power >= STRONG and distance < LEAP and self:willHit(other) then isLeaping = true end
    end
  end
  return way, nearest, isLeaping
end

-- Whether an enemy's skill is about to hit.
function GuidePanel:willHit(enemy)
  if not enemy:IsSkillExecuting() then
    self.begins[enemy.gid] = nil
    return false
  end
  self.begins[enemy.gid] = self.begins[enemy.gid] or self.now
  local left = self.begins[enemy.gid] + (HIT_TIMES[enemy:GetCurrentSkill().skillId] or HIT_TIME) - self.now
  return left < SOON and left > TOO_LATE
end

function GuidePanel:isOn(path)
  local object = ViewTree.MainUICanvas:Find(path)
  return object and object.Active
end

-- As the player sees it: nothing shades the button. One that asks for a second press would end its skill.
function GuidePanel:isLit(step)
  local button = ViewTree.MainUICanvas:Find(step.path)
  if not button or not button.Active then return false end
  for _, shade in ipairs { 'Useless', 'Mana', 'Lock', 'Combo' } do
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
  -- The stick counts from where the camera looks.
  if way then arrow.LocalAngles = Vector3(0, 0, Camera.Main.Object.Angles.y - math.deg(math.atan2(way.x, way.z))) end
end

return GuidePanel
