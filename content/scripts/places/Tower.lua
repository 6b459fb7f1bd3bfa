-- 试炼塔: stepping onto the stone at the tower's foot leads to the next floor. The server decides which one that is.
local Bars = require 'places.Bars'
local Events = require 'base.Events'
local Fight = require 'fight.Fight'
local Network = require 'network.Network'

local FOOT, KEEPER = 1007, 31
local FLOORS = { '第一层', '第二层', '第三层' }

local Tower = { floor = 1 }

function Tower.climb() Network.send('m_tower_enter_tos', { floor = Tower.floor }) end

Tower.talks = {
  [KEEPER] = function()
    return ('塔分三层，得一层一层打上去。你该上%s了。'):format(FLOORS[Tower.floor]), { { text = '这就上去', act = Tower.climb }, { text = '先看看' } }
  end,
}

Events.on(CoreEvent.C2L_SHILIAN_TOWER_TRANSFER_POINT, Tower.climb)

Events.on(CoreEvent.SCENE_ENTITY_INIT_FINISH, function(scene)
  if scene == FOOT then Network.send('m_tower_personal_info_tos') end
end)

Events.on('m_tower_personal_info_toc', function(info) Tower.floor = info.floor end)
Events.on('m_tower_enter_toc', function(enter) Tower.floor = enter.floor end)

Events.on('m_tower_finish_floor_toc', function()
  Fight.tell('试炼塔' .. FLOORS[Tower.floor] .. '通过' .. (Tower.floor == #FLOORS and '，到塔顶了！下回又从第一层登起' or ''))
end)

Bars.keep(FOOT, function()
  ScenesManager.Instance:ShowSlider(KEEPER, Tower.floor / #FLOORS, '石台通向' .. FLOORS[Tower.floor])
end)

return Tower
