-- The core lets a pet appear inside its hero, and leaves it there or some steps away. Once the hero rests, the pet comes to its side.
local Events = require 'base.Events'
local Crowd = require 'town.Crowd'

local BEAT, IDLE = 0.25, 0
-- How far from the hero the place beside it lies, and how far from that place a pet may stay.
local ASIDE, NEAR = 1.2, 0.5
-- By how much the left side may be farther from the camera.
local LEFTWARD = 0.1
-- How much room a pet needs beside other players.
local ROOM = 0.8

local function walks(figure) return figure.isMoving or figure.isPathing end

local function is_free(place, players)
  for _, player in ipairs(players) do
    if not walks(player) and (player.position - place):Length() < ROOM then return false end
  end
  return true
end

-- Goes to the hero's side that is nearer to the camera, or else to the left one: companions arrive at the right. If that is not
-- free: to the other side, behind the hero, or before it.
local function come(pet, hero, players)
  local ahead = hero.forward
  local side = Vector3(ahead.z, 0, -ahead.x) * (ahead.x < ahead.z * LEFTWARD and -1 or 1)
  for _, direction in ipairs { side, side * -1, ahead * -1, ahead } do
    local place = hero.position + direction * ASIDE
    if is_free(place, players) then
      local way = place - pet.position
      local distance = way:Length()
      if distance < NEAR then return end
      local goal = pet.position + way / distance * (distance + Crowd.gap())
      local corners = pet:GetPathCorner(goal)
      if #corners == 2 and (corners[2] - goal):Length() < NEAR then return pet:PathTo(goal, nil, false) end
    end
  end
end

local function call_pets()
  local players = EntityManager.Instance:GetAllEntityPlayer()
  for _, pet in ipairs(EntityManager.Instance:GetAllEntity()) do
    if pet.entityType == EntityType.CityPet and not walks(pet) and pet:GetAnimatorState() == IDLE then
      local hero = ScenesManager.Instance:GetEntityWithLua(pet.entityData.targetGId)
      if hero and not walks(hero) then come(pet, hero, players) end
    end
  end
end

local clock = TimerForLua()

Events.on(CoreEvent.SCENE_ENTER_SCENE, function()
  clock:StopTimer()
  if ScenesManager.Instance.IsInCity then clock:BeginTimerBeat(BEAT, call_pets) end
end)
