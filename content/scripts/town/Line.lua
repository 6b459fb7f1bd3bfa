-- The core keeps the members of a team near each other, but a captain who turns back may stop inside one of them, and a member
-- who was far behind is put right into the one ahead. There the member steps aside.

-- Seconds between two looks, and those that a step takes.
local LOOK, STEP = 0.5, 0.3
-- Shares of the distance at which members follow: nearer than the first, two figures overlap; the step ends at the second.
local INSIDE, ASIDE = 0.4, 0.75
-- The angles between the shortest step aside and the ones that are tried in its place.
local TURNS = { 0, 45, -45, 90, -90, 135, -135, 180 }

local function stands(hero) return not (hero.isPathing or hero.isMoving) end

local function is_inside(place, other, distance)
  local x, z = place.x - other.x, place.z - other.z
  return x * x + z * z < distance * distance
end

-- The nearest place beside `other` to which a straight way leads, where nobody stands, and from where the core won't call the
-- hero back to the one ahead.
local function find_room(hero, other, heroes)
  local centre, distance = other.position, hero.followingEntityDis
  local ahead = (hero.followingEntity or other).position
  local start = math.atan2(hero.position.x - centre.x, hero.position.z - centre.z)
  for _, turn in ipairs(TURNS) do
    local angle = start + math.rad(turn)
    local goal = centre + Vector3(math.sin(angle), 0, math.cos(angle)) * (ASIDE * distance)
    local way, isFree = hero:GetPathCorner(goal), is_inside(goal, ahead, distance)
    for _, person in ipairs(heroes) do
      isFree = isFree and (person == hero or not is_inside(goal, person.position, INSIDE * distance))
    end
    if isFree and #way == 2 and is_inside(way[2], goal, 0.1) then return way[2] end
  end
end

local function step_aside(hero, goal)
  local from, gid, isOver = hero.position, hero.gid, false
  hero:SetAnimatorMoveState(true)
  TweenTools.DoChangeFloatForLua(0, 1, STEP, function(share)
    -- The captain has walked on, or the member has left.
    isOver = isOver or hero.gid ~= gid or not stands(hero)
    if not isOver then hero.position = from + (goal - from) * share end
  end, function()
    if not isOver then hero:SetAnimatorMoveState(false) end
  end)
end

-- One member at a time, since the others may have room then.
local function look()
  if not ScenesManager.Instance.IsInCity then return end
  local heroes = { EntityManager.Instance.EntityRole }
  for _, player in ipairs(EntityManager.Instance:GetAllEntityPlayer()) do heroes[#heroes + 1] = player end
  for _, hero in ipairs(heroes) do
    if hero.Following and stands(hero) then
      for _, other in ipairs(heroes) do
        local isNear = other ~= hero and other.team_id == hero.team_id and stands(other)
          and is_inside(hero.position, other.position, INSIDE * hero.followingEntityDis)
        local goal = isNear and find_room(hero, other, heroes)
        if goal then return step_aside(hero, goal) end
      end
    end
  end
end

TimerForLua():BeginTimerBeat(LOOK, look)
