-- What the townsfolk say, by their numbers on the map, and what can be answered.
local DragonHunt = require 'places.DragonHunt'
local Events = require 'base.Events'
local Fight = require 'fight.Fight'
local GuildWar = require 'places.GuildWar'
local Network = require 'network.Network'
local Panels = require 'base.Panels'
local PanelIds = require 'base.PanelIds'
local Progress = require 'base.Progress'
local Stories = require 'town.Stories'
local Tower = require 'places.Tower'
local WorldBoss = require 'places.WorldBoss'

local MAYOR, TEA_WOMAN, SMITH, WATCHMAN = 1, 2, 3, 22
-- The server gives a bowl of tea only so many seconds after the last one.
local BREW_SECONDS, REST_SECONDS = 5, 20

local People = {}

local function to_first_fight(text)
  return { text = text, act = function() Fight.enter(Fight.SOLO, Fight.COURT) end }
end

local isBusy = false

-- The time until the tea is ready shows over the tea woman. She brews one bowl at a time.
local function brew()
  if isBusy then return end
  isBusy = true
  local scenes = ScenesManager.Instance
  scenes:SetCountTime(TEA_WOMAN, BREW_SECONDS, 'ss秒后茶好')
  TweenTools.CreateSequence():AppendPause(BREW_SECONDS):AppendCall(function()
    scenes:StopCountTime(TEA_WOMAN)
    if scenes:GetNpcEntityByConfigId(TEA_WOMAN) then Network.send('m_play_collect_thing_tos', { thing_id = TEA_WOMAN }) end
  end):AppendPause(REST_SECONDS):AppendCall(function() isBusy = false end)
end

Events.on('m_play_collect_thing_toc', function(answer)
  local woman = answer.thing_id == TEA_WOMAN and ScenesManager.Instance:GetNpcEntityByConfigId(TEA_WOMAN)
  if woman then woman:Say(answer.num > 0 and '茶好了，喝了长力气。' or '人走远了，茶也凉了。', 0, 4) end
end)

-- After the story the talk opens again, and offers the way to the court.
local function tell_of_court()
  Stories.play(1, function() Panels.show(PanelIds.NPC_DIALOG, MAYOR) end)
end

local talks = {
  [MAYOR] = function()
    if Progress.has 'FIRST_VICTORY' then
      Progress.mark 'VICTORY_TOLD'
      return '多亏了你，竹院清静了！以你的身手，该去外头走走：云里的老塔、狮王岭的石狮王，都等着人去会一会。',
        { { text = '去哪儿好呢？', act = function() Panels.show(PanelIds.WORLD_MAP_PANEL) end }, to_first_fight '再去一趟竹院' }
    end
    return '年轻人，来得正好！镇外的竹院夜里总有响动，竹墩子都成了精，连门口的石狮子也不在原处了。你可敢去瞧瞧？',
      { to_first_fight '我去竹院看看', { text = '竹院出了什么事？', act = tell_of_court }, { text = '我再想想' } }
  end,
  [TEA_WOMAN] = function()
    if isBusy then return '灶上只有一把壶，歇会儿再来一碗。', { { text = '多谢婆婆' } } end
    return '喝口热茶再走。往北过了牌楼，是渡口；听说守夜人那儿常有人过招。',
      { { text = '来一碗', act = brew }, { text = '多谢婆婆' } }
  end,
  [SMITH] = function()
    return '剑要趁热打，人要常练。要不要跟人切磋两下？我替你作见证。',
      { { text = '切磋一场', act = function() Fight.enter(Fight.DUEL, Fight.YARD) end }, { text = '改日吧' } }
  end,
  [WATCHMAN] = function()
    return '夜里别走远。闲着也是闲着，这儿天天有人摆擂，你也来守一场？',
      { { text = '守擂', act = function() Fight.enter(Fight.ARENA, Fight.RING) end }, { text = '告辞' } }
  end,
}

-- Some places have people of their own.
for _, place in ipairs { Tower, GuildWar, WorldBoss, DragonHunt } do
  for id, talk in pairs(place.talks) do talks[id] = talk end
end

-- A person's words, the possible answers, and whether the person lies on the ground and can't look at the hero. People without a
-- talk above say the words in their row of "SceneEntity", if any.
function People.talk(id)
  if talks[id] then return talks[id]() end
  local words = SceneLocalEntityManager.Instance:GetConfig(id).DialogMsg
  if words ~= '' then return words, { { text = '告辞' } } end
end

return People
