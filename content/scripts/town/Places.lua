-- Where one can go from the town, in the order of the list.
local DragonHunt = require 'places.DragonHunt'
local Events = require 'base.Events'
local Fight = require 'fight.Fight'
local GuildWar = require 'places.GuildWar'
local Network = require 'network.Network'
local Player = require 'login.Player'
local Stories = require 'town.Stories'
local Tower = require 'places.Tower'

local TOWN, STORY = 1001, 2

local function fight(kind, stage)
  return function() Fight.enter(kind, stage) end
end

-- The story stands on the town's ground, so the town comes first.
local function tell_of_lamp()
  local function tell() Stories.play(STORY) end
  if ScenesManager.Instance:GetCurrentSceneID() == TOWN then return tell() end
  local stop
  stop = Events.on(CoreEvent.SCENE_ENTER_SCENE, function()
    stop()
    if ScenesManager.Instance:GetCurrentSceneID() == TOWN then tell() end
  end)
  ScenesManager.Instance:ChangeMap(TOWN)
end

local places = {
  { name = '青石镇', words = '灯笼、茶摊和湖水', map = 1001 },
  { name = '渡口', words = '牌楼以北，守夜人的地界', map = 1002 },
  { name = '茶摊', words = '乘风而去，不必走路', go = function() Network.send('m_map_fly2_tos', { map_id = 1001, x = 5, z = 6 }) end },
  { name = '竹院', words = '竹墩成精，石狮出走', go = fight(Fight.SOLO, Fight.COURT) },
  { name = '切磋', words = '与另一位主角过招', go = fight(Fight.DUEL, Fight.YARD) },
  { name = '守擂', words = '还是那位对手，进场就开打', go = fight(Fight.ARENA, Fight.RING) },
  { name = '天明', words = '从竹院回来，镇长问起那盏灯', go = tell_of_lamp },
  { name = '灯影戏', words = '看一段青石镇的旧影', go = function() MovieManager.Instance:PlayMovie 'CG01.mp4' end },
  { name = '往事', words = '青锋与流火的旧账', go = function() StoryFightManager.Instance:StartFight(1) end },
  { name = '帮会驻地', words = '篝火边有谁来了，都会有人招呼', map = 1003, own = 'gang' },
  { name = '宝地', words = '寻宝客带着宝箱，跑去撞他一下', map = 1004 },
  { name = '灵田', words = '竹墩爱偷灵草，撵走它们', map = 1005 },
  { name = '大乱斗', words = '竹墩巡场，撞上独行客就能过招', map = 1006 },
  { name = '试炼塔', words = '云里的老塔，踏上石台便是登塔', map = 1007, own = 'id' },
  { name = '登塔', words = '带上所有宠物，一层一层打上去', go = Tower.climb },
  { name = '帮战前线', words = '赤焰帮的人一靠近就有人喊', map = 1008 },
  { name = '帮战', words = '替义馆出战，会一会赤焰帮', go = GuildWar.fight },
  { name = '狮王岭', words = '石狮王只有一头，人人都打得着', map = 1009 },
  { name = '锁龙井', words = '蛟龙锁在这里，锁链时松时紧', map = 1010, own = 'gang' },
  { name = '猎龙营', words = '看看别人把妖怪打成了什么样', map = 30001 },
  { name = '龙穴', words = '讨伐蛟龙，各路寻龙客围着看', go = function() DragonHunt.hunt(3) end },
}

for _, place in ipairs(places) do
  -- Some maps exist once for each player or guild: `own` names the field of `Player` that picks one.
  place.go = place.go or function()
    ScenesManager.Instance:ChangeMap1(place.map, Player[place.own] or '0')
  end
end

return places
