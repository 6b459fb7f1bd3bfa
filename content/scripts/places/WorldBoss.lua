-- 石狮王: all players share the boss, but each fights it alone. Scripts report the damage, and the server keeps the health.
local Bars = require 'places.Bars'
local Events = require 'base.Events'
local Fight = require 'fight.Fight'
local Network = require 'network.Network'
local Panels = require 'base.Panels'
local Toasts = require 'common.Toasts'

local RIDGE, LION = 1009, 33
local REPORT_SECONDS, REVIVAL_SECONDS = 1, 3
-- Actions of the figure.
local STANDS, LIES = 0, 2

local WorldBoss = {}
local left, most = 1, 1
local boss, harm, unsent, isOver = nil, 0, 0, false
local reports = TimerForLua()

-- Other players may beat the boss while this one still talks to it.
function WorldBoss.attack()
  if left == 0 then return Toasts.show '石狮王刚刚倒下了' end
  Network.send('m_world_boss_attack_tos')
end

WorldBoss.talks = {
  [LION] = function()
    if left == 0 then return '石狮王倒在地上，一时半会儿起不来。', { { text = '走吧' } }, true end
    return '满镇的人都来过，石头还是石头。你也想试试？', { { text = '动手', act = WorldBoss.attack }, { text = '惹不起' } }
  end,
}

-- The server's count sets the boss's health in the fight, and the bar over its head outside.
local function show()
  local scenes = ScenesManager.Instance
  if not boss then
    scenes:ShowSlider(LION, left / most, left > 0 and ('%d / %d'):format(left, most) or '倒下了')
    local lion = scenes:GetNpcEntityByConfigId(LION)
    if lion and (left == 0) ~= (lion:GetAnimatorState() == LIES) then lion:SetAnimatorState(left == 0 and LIES or STANDS) end
  elseif left > 0 then
    boss:SetCurrHpValue(math.ceil(boss.MaxHp * left / most))
  else
    -- A beaten boss does not rise in this fight.
    scenes:SetEntityDie(boss.gid)
    boss, isOver = nil, true
  end
end

local function report()
  if unsent > 0 then Network.send('m_world_boss_client_harm_sync_tos', { harm = unsent }) end
  unsent = 0
end

local function learn(state)
  left, most = state.boss_hp, state.boss_max_hp
  show()
end

local function leave()
  reports:StopTimer()
  boss, isOver = nil, false
  Panels.close 'harm'
end

Events.on('m_world_boss_info_toc', learn)
Events.on('m_world_boss_hp_sync_toc', learn)

Events.on(CoreEvent.WORLD_BOSS_ENTITY_BORN, function(entity)
  -- The event also comes for the monsters that the boss calls; one of them may appear after the boss is beaten.
  if boss or isOver then return end
  boss, harm, unsent = entity, 0, 0
  show()
  Panels.show('harm', harm)
  reports:BeginTimerBeat(REPORT_SECONDS, report)
end)

-- Pets fight on behind the result, but what they do there no longer counts.
Events.on(CoreEvent.WORLD_BOSS_ENTITY_DAMAGE, function(hurt)
  if isOver then return end
  harm, unsent = harm + hurt, unsent + hurt
  Panels.show('harm', harm)
end)

-- The player's fallen fighters rise again.
Events.on(CoreEvent.WORLD_BOSS_ENTITY_DIE, function(entity)
  if entity == boss then return end
  if boss and entity == EntityManager.Instance.EntityRole then Toasts.show '倒下了，喘口气就能再战' end
  TweenTools.CreateSequence():AppendPause(REVIVAL_SECONDS):AppendCall(function()
    if boss then ScenesManager.Instance:ClientRelive() end
  end)
end)

-- When the time ends before the boss is beaten, the fight is neither won nor lost. Behind the result the hero
-- does not rise again.
Events.on('m_fight_result_toc', function()
  report()
  isOver = true
  if boss then Fight.tell(('石狮王还剩%d%%的力气，歇口气再来'):format(math.ceil(left / most * 100)), '时辰到') end
  boss = nil
end)
Events.on(CoreEvent.FIGHT_EXIT, leave)
-- The last fight of a player who has to log in again has no exit.
Events.on(CoreEvent.LOGIN_RESET_LOGIN, leave)

Bars.keep(RIDGE, show)

return WorldBoss
