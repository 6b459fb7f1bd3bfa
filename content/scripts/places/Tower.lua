-- 试炼塔: whoever steps onto the stone at its foot is on the next floor. Which one that is, the server says.
local Events = require 'base.Events'
local Network = require 'network.Network'

local KEEPER = 31
local NUMBERS = { '一', '二', '三' }

local Tower = { floor = 1 }

local function nameOf(floor) return ('第%s层'):format(NUMBERS[floor] or floor) end

function Tower.climb() Network.send('m_tower_enter_tos', { floor = Tower.floor }) end

Tower.talks = {
  [KEEPER] = function()
    return ('塔分三层，得一层一层打上去。你该上%s了。'):format(nameOf(Tower.floor)), { { text = '这就上去', act = Tower.climb }, { text = '先看看' } }
  end,
}

Events.on(CoreEvent.C2L_SHILIAN_TOWER_TRANSFER_POINT, Tower.climb)

Events.on(CoreEvent.SCENE_ENTER_SCENE, function()
  local scenes = ScenesManager.Instance
  if scenes.IsInCity and scenes.currSubSceneType == SubSceneType.ShiLianTower then Network.send('m_tower_personal_info_tos', {}) end
end)

Events.on('m_tower_personal_info_toc', function(info)
  Tower.floor = info.floor
  Events.send(CoreEvent.LUA_SHOW_QUICK_TIPS, '石台通向试炼塔' .. nameOf(info.floor))
end)

Events.on('m_tower_enter_toc', function(enter) Tower.floor = enter.floor end)

Events.on('m_tower_finish_floor_toc', function() Events.send(CoreEvent.LUA_SHOW_QUICK_TIPS, nameOf(Tower.floor) .. '通过') end)

return Tower
