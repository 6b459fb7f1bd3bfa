-- The player's role. The core reads the same values from "Global".
local Player = { id = '0', name = '', hero = 0, level = 0, exp = 0, gang = '0' }

function Player.set(role)
  Player.id, Player.name, Player.hero, Player.level = role.role_id, PlainName.Of(role.role_name), role.hero_id, role.level
  local global = Global.Instance
  global.roleId, global.roleName, global.heroType, global.level = Player.id, Player.name, Player.hero, Player.level
end

return Player
