-- The dragon in its chains, the camp before its lair, and the hunt. The server counts the chains and the beasts' health.
local Bars = require 'places.Bars'
local Events = require 'base.Events'
local Fight = require 'fight.Fight'
local Network = require 'network.Network'
local Toasts = require 'common.Toasts'

local WELL = 1010
local WARDEN, DRAGON = 34, 35
local CHAIN = 1

local DragonHunt = {}
local chains, beasts = nil, {}

local function is_bound() return chains and chains.progress == chains.max_progress end

-- Another player may have added the last chain meanwhile.
local function add_chain()
  if is_bound() then return Toasts.show '锁链都绷紧了，用不着再加' end
  Network.send('m_guild_activity_dragon_accept_task_tos', { task_id = CHAIN })
end

-- Beasts are counted from 1. A hunter who comes from elsewhere has not heard of them yet.
function DragonHunt.hunt(index)
  Network.send('m_guild_activity_dragon_enter_sudoku_map_tos')
  Network.send('m_guild_activity_dragon_attack_npc_tos', { npc_index = index })
end

local function to_beast(index, words)
  return function()
    return words, { { text = '讨伐', act = function() DragonHunt.hunt(index) end }, { text = '再看看' } }
  end
end

DragonHunt.talks = {
  [WARDEN] = function()
    if is_bound() then
      return '锁链都绷紧了，它翻不了身。等它再挣断几道，你再来帮我。', { { text = '好' } }
    end
    return '蛟龙每晚都要挣断几道锁。你力气不小，帮我加一道？',
      { { text = '加一道锁', act = add_chain }, { text = '我先走了' } }
  end,
  [36] = to_beast(1, '灯笼妖守着营地的西口，谁靠近就烧谁。'),
  [37] = to_beast(2, '石蟾蹲在东口，壳比石头还硬。'),
  [38] = to_beast(3, '三只妖怪里，数这条蛟龙最难缠。'),
}

-- Other players change chains and beasts too, so both are asked for at every entry.
Events.on(CoreEvent.SCENE_ENTITY_INIT_FINISH, function(scene)
  if scene == WELL then Network.send('m_guild_activity_dragon_fetch_task_tos') end
  if scene == SceneId.DragonSafe then Network.send('m_guild_activity_dragon_enter_sudoku_map_tos') end
end)

local function show_chains()
  if not chains then return end
  ScenesManager.Instance:ShowSlider(DRAGON, chains.progress / chains.max_progress, ('锁链 %d/%d'):format(chains.progress, chains.max_progress))
end

local function show_beasts()
  for _, beast in ipairs(beasts) do ScenesManager.Instance:ShowHpByNpcId(beast.npc_id, beast.hp / beast.max_hp) end
end

Events.on('m_guild_activity_dragon_task_progress_toc', function(progress)
  if chains and progress.progress < chains.progress and ScenesManager.Instance:GetCurrentSceneID() == WELL then
    Toasts.show '蛟龙挣断了锁链'
  end
  chains = progress
  show_chains()
end)

Events.on('m_guild_activity_dragon_next_step_toc', function() Toasts.show '锁链都绷紧了，蛟龙动弹不得' end)

Events.on('m_guild_activity_dragon_enter_sudoku_map_toc', function(camp)
  beasts = camp.npc_matrix
  show_beasts()
end)

Events.on('m_guild_activity_dragon_attack_npc_toc', function(attack)
  local beast = beasts[attack.npc_index]
  if not beast then return end
  local name, left = SceneLocalEntityManager.Instance:GetNpcName(beast.npc_id), attack.remain_hp / beast.max_hp
  Fight.tell(left > 0 and ('%s带伤逃回营地，还剩%d%%的力气'):format(name, left * 100) or name .. '再也起不来了，营地又来了一只妖怪')
end)

Bars.keep(WELL, show_chains)
Bars.keep(SceneId.DragonSafe, show_beasts)

return DragonHunt
