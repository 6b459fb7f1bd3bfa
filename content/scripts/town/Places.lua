-- Where one can go from the town, in the order of the list.
local Fight = require 'fight.Fight'
local Network = require 'network.Network'
local Zones = require 'town.Zones'

local function map(id, prepare)
  return function()
    if prepare then prepare() end
    ScenesManager.Instance:ChangeMap(id)
  end
end

local function fight(kind, stage)
  return function() Fight.enter(kind, stage) end
end

local places = {
  { name = '青石镇', words = '灯笼、茶摊和湖水', go = map(1001) },
  { name = '渡口', words = '牌楼以北，守夜人的地界', go = map(1002) },
  { name = '茶摊', words = '乘风而去，不必走路', go = function() Network.send('m_map_fly2_tos', { map_id = 1001, x = 5, z = 6 }) end },
  { name = '竹院', words = '竹墩成精，石狮出走', go = fight(Fight.SOLO, 2001) },
  { name = '切磋', words = '与另一位主角过招', go = fight(Fight.DUEL, 2002) },
  { name = '守擂', words = '同一位对手，擂台的规矩', go = fight(Fight.ARENA, 2002) },
  { name = '往事', words = '青锋与流火的旧账', go = function() StoryFightManager.Instance:StartFight(1) end },
  { name = '帮会驻地', words = '篝火边有谁来了，都会有人招呼', go = map(1003) },
  { name = '宝地', words = '人人都在找，撞上了就得争', go = map(1004) },
  { name = '灵田', words = '竹墩爱偷灵草，撵走它们', go = map(1005, Zones.prepareLand) },
}

-- Offered only by a core that walks the stumps there.
if SceneBattleRoyaleModel then
  places[#places + 1] = { name = '大乱斗', words = '竹墩巡场，碰着谁算谁', go = map(1006, Zones.prepareRoyale) }
end

return places
