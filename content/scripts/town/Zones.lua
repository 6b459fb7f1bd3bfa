-- Rules for meeting others, in places where the hero may run into rivals.
local Crowd = require 'town.Crowd'
local Events = require 'base.Events'
local Toasts = require 'common.Toasts'

local Zones = { ROYALE = 1006 }
local FRONT = 1008

function Zones.isCompanion(role) return role.team_id ~= 0 and role.team_id == Crowd.own.team_id end

-- In the free-for-all the hero may fight all roles outside the team, and at the front the members of other guilds.
function Zones.isRival(role)
  local scene = ScenesManager.Instance:GetCurrentSceneID()
  if scene == FRONT then return role.guild_id ~= Crowd.own.guild_id end
  return scene == Zones.ROYALE and not Zones.isCompanion(role)
end

-- Each role outside the hero's team counts once a visit.
local met = {}

function Zones.isNew(gid)
  local role = Crowd.others[gid]
  if met[gid] or role and Zones.isCompanion(role) then return false end
  met[gid] = true
  return true
end

Events.on(CoreEvent.SCENE_ENTER_SCENE, function() met = {} end)
-- A role that comes back to the map counts again: its chest went with it.
Events.on('m_map_role_quit_toc', function(quit) met[quit.role_id] = nil end)

-- Shows a message with the name of a role that is new, and returns whether it is.
function Zones.meet(gid, words)
  if not Zones.isNew(gid) then return false end
  local entity = ScenesManager.Instance:GetEntityWithLua(gid)
  Toasts.show(words:format(entity and entity.name or '有人'))
  return true
end

Events.on(CoreEvent.SCENE_GANG_FIRE_INFO, function(gids)
  for _, gid in ipairs(gids) do Zones.meet(gid, '%s也来烤火了') end
end)

return Zones
