-- Tells the core who is in the town: the player's own role before the scene changes, all roles after the change.
local Events = require 'base.Events'
local Player = require 'login.Player'
local Things = require 'hero.Things'

local Crowd = { others = {}, own = nil }

-- Fields of a look, as messages and the core's records name them.
local LOOK = {
  figureId = 'special_figure', fashionId = 'fashion_id', fashionLevel = 'fashion_level', fashionWeaponId = 'fashion_weapon_id',
  fashionWeaponLevel = 'fashion_weapon_level', talismanId = 'talisman_id', talismanLevel = 'talisman_level', weaponId = 'weapon_id',
  modelId = 'model_id', bodySkin = 'body_skin', bodyMat = 'body_mat', headSkin = 'head_skin', headMat = 'head_mat',
  backSkin = 'back_skin', backMat = 'back_mat', weaponSkin = 'weapon_skin', weaponMat = 'weapon_mat', transferTypeStyle = 'transfer_type',
}
local OWN = {
  id = 'role_id', name = 'role_name', heroType = 'hero_type', sex = 'sex', level = 'level', vip = 'vip', state = 'state',
  title_id = 'title_id', team_id = 'team_id', team_job = 'team_job', team_state = 'team_state', gang_id = 'guild_id',
  gang_name = 'guild_name', moveSpeedPeace = 'move_speed_peace', horse_id = 'horse_id',
}
local TEAM_DISTANCE = 3700
-- How far from the walkable ground a place may lie and still count as on it.
local OFF_GROUND = 0.5
-- In place of a record that the server left out.
local NOTHING = {}
-- Body skins that have their own picture of a face; all other roles show the face of their hero.
local FACES = { [1002] = true, [4002] = true }

local function fill(record, names, source)
  for field, name in pairs(names) do
    if source[name] ~= nil then record[field] = source[name] end
  end
end

local function describe(role)
  local record = SceneLuaToCs()
  fill(record, OWN, role)
  fill(record, LOOK, role.fashion or NOTHING)
  -- Stories show the hero by the skins alone.
  local skin, material = Things.skinOf(record.weaponId)
  if skin then record.weaponSkin, record.weaponMat = skin, material end
  local pos, pet = role.pos or NOTHING, role.pet or NOTHING
  record.pos = Vector3(pos.tx or 0, pos.ty or 0, pos.tz or 0)
  record.pet_type_id, record.pet_level, record.pet_name = pet.type_id or 0, pet.level or 0, pet.name or ''
  record.horse_team_distance = TEAM_DISTANCE
  return record
end

-- The server puts members beside their captain, and doesn't know where water or walls are.
local function describe_on_ground(role)
  local record = describe(role)
  record.pos = MoveManager.GetNearWalkablePoint(record.pos)
  return record
end

-- Only a hero who arrived off the ground jumps, since a jump ends a walk through several maps.
local function bring_hero_ashore(role)
  local record, place = describe_on_ground(role), describe(role).pos
  local way = Vector3(record.pos.x - place.x, 0, record.pos.z - place.z)
  if way:Length() > OFF_GROUND then CityModel.Instance:TocMapFlyTo(record) end
end

-- Panels write the name into labels that read tags.
local function with_plain_name(role)
  role.role_name = PlainName.Of(role.role_name)
  return role
end

local function is_in_town()
  local scenes = ScenesManager.Instance
  return not scenes.IsLoading and scenes.currSceneType == SceneType.City
end

-- How far before their goal figures stop: a step, except in contested places.
function Crowd.gap()
  local zone = ScenesManager.Instance.currSubSceneType
  return (zone == SubSceneType.TreasureZone or zone == SubSceneType.BattleRoyale) and 0 or 1
end

-- The goal that brings another role to its place: a step farther, unless something stands there.
local function goal_for(id, place)
  local entity, gap = ScenesManager.Instance:GetEntityWithLua(id), Crowd.gap()
  if not entity or gap == 0 then return place end
  local way = entity:GetPathCorner(place)
  local last = #way
  if last < 2 or way[last] == way[last - 1] then return place end
  local ahead = way[last] - way[last - 1]
  local goal = way[last] + ahead / ahead:Length() * gap
  return #entity:GetPathCorner(goal) == last and goal or place
end

local function move(step)
  local role = Crowd.find(step.role_id)
  if not role then return end
  role.pos = { tx = step.x, ty = step.y, tz = step.z }
  if not is_in_town() then return end
  local record = describe(role)
  record.pos = goal_for(step.role_id, record.pos)
  CityModel.Instance:TocPlayerMove(record)
end

local MEMBER, APART = 2, 2

-- The core moves these roles behind their captain, wherever the server's steps lead.
local function is_led(role) return role.team_job == MEMBER and role.team_state ~= APART end

-- The role of the player, of another player or of a townsperson; nil once it has left.
function Crowd.find(id)
  return id == Player.id and Crowd.own or Crowd.others[id]
end

-- The sprite of a role's face.
function Crowd.face(role)
  local clothes = role.fashion and role.fashion.body_skin
  return 'head_round_' .. (FACES[clothes] and clothes or role.hero_type - 10000)
end

Events.on('m_map_enter_toc', function(enter)
  if enter.return_self then
    Crowd.own, Crowd.others = enter.map_role.role_id and with_plain_name(enter.map_role) or Crowd.own, {}
    Player.gang = Crowd.own.guild_id
    CityModel.Instance:TocSelfEnter(describe(Crowd.own))
  end
  for _, role in ipairs(enter.other_roles) do
    if role.role_id then
      Crowd.others[role.role_id] = with_plain_name(role)
      if not enter.return_self and is_in_town() then CityModel.Instance:TocPlayerEnter(describe_on_ground(role)) end
    end
  end
  if enter.return_self then ScenesManager.Instance:SwapScene(enter.map_id, enter.map_param) end
end)

-- Leaving a town empties the core's list, even after the next town was asked for, so all roles are told once it is entered.
Events.on(CoreEvent.SCENE_ENTER_SCENE, function()
  if not Crowd.own or not is_in_town() then return end
  CityModel.Instance:TocSelfUpdate(describe(Crowd.own))
  bring_hero_ashore(Crowd.own)
  for _, role in pairs(Crowd.others) do CityModel.Instance:TocPlayerEnter(describe_on_ground(role)) end
end)

Events.on('m_map_move_toc', move)

-- A role jumps to another place.
Events.on('m_map_fly2_toc', function(flight)
  local role = Crowd.find(flight.role_id)
  if not role then return end
  role.pos = { tx = flight.x, ty = flight.y, tz = flight.z }
  if not is_in_town() then
    -- A town that still loads puts the hero where the core's record says.
    if role == Crowd.own then CityModel.Instance:TocSelfMove(describe(role)) end
    return
  end
  CityModel.Instance:TocMapFlyTo(describe_on_ground(role))
  -- The jump ends the hero's path.
  if role == Crowd.own then CoreDispatcher.Dispatch(CoreEvent.MAP_FLY_TO) end
end)

Events.on('m_map_role_quit_toc', function(quit)
  local role = Crowd.others[quit.role_id]
  Crowd.others[quit.role_id] = nil
  if role and is_in_town() then CityModel.Instance:TocPlayerQuit(describe(role)) end
end)

Events.on('m_map_update_role_toc', function(update)
  with_plain_name(update.role)
  if update.role_id == Player.id then
    -- The core knows better where the player stands.
    update.role.pos = Crowd.own.pos
    Crowd.own = update.role
    if is_in_town() then CityModel.Instance:TocSelfUpdate(describe(update.role)) end
  elseif Crowd.others[update.role_id] then
    local wasLed, place = is_led(Crowd.others[update.role_id]), update.role.pos
    Crowd.others[update.role_id] = update.role
    if is_in_town() then CityModel.Instance:TocPlayerUpdate(describe(update.role)) end
    if place and wasLed and not is_led(update.role) then
      move { role_id = update.role_id, x = place.tx, y = place.ty, z = place.tz }
    end
  end
  Events.send(Events.CROWD_CHANGED, update.role_id)
end)

Events.on(CoreEvent.C2L_ROLE_POS_CHANGE, function(place)
  if Crowd.own then Crowd.own.pos = { tx = place.x, ty = place.y, tz = place.z } end
end)

return Crowd
