-- Where one can go from the town, in the order of the list.
local Fight = require 'fight.Fight'

local function map(id)
  return function() ScenesManager.Instance:ChangeMap(id) end
end

local function fight(kind, stage)
  return function() Fight.enter(kind, stage) end
end

return {
  { name = '青石镇', words = '灯笼、茶摊和湖水', go = map(1001) },
  { name = '渡口', words = '牌楼以北，守夜人的地界', go = map(1002) },
  { name = '竹院', words = '竹墩成精，石狮出走', go = fight(Fight.SOLO, 2001) },
  { name = '切磋', words = '与另一位主角过招', go = fight(Fight.DUEL, 2002) },
  { name = '守擂', words = '同一位对手，擂台的规矩', go = fight(Fight.ARENA, 2002) },
  { name = '往事', words = '青锋与流火的旧账', go = function() StoryFightManager.Instance:StartFight(1) end },
}
