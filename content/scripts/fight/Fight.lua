-- From the town into a fight and back.
local Events = require 'base.Events'
local Network = require 'network.Network'
local Panels = require 'base.Panels'
local PanelIds = require 'base.PanelIds'
local Progress = require 'base.Progress'
local Toasts = require 'common.Toasts'

local Fight = { awards = {} }

-- The server's kinds of fights. The client runs the first two, the server the others.
Fight.TRIAL, Fight.SOLO, Fight.DUEL, Fight.ARENA = -1, 1, 2, 8
-- The bamboo court, where a newcomer wins the first victory.
Fight.COURT = 2001
-- The yard of the duels, and the same with the clock of the arena.
Fight.YARD, Fight.RING = 2002, 2005

function Fight.enter(kind, stage, param)
  Fight.stage = stage
  Network.send('m_fight_enter_tos', { type = kind, copy_id = stage, param = param })
end

-- The fight stands still until the panel closes, which it also does when the server leads out of the fight. Chapters run on real
-- time, so the scene is paused beside the clock.
function Fight.pauseFor(panel)
  local scenes = ScenesManager.Instance
  scenes:Pause()
  scenes.isScenePause = true
  panel:keep(function()
    scenes.isScenePause = false
    scenes:Continue()
  end)
  panel:hear(CoreEvent.SCENE_START_CHANGE_SCENE, panel.close)
end

-- Only the server leads out of a fight. If it says nothing for so many seconds, a new login does.
local SILENCE = 20
local answer, isLeaving = TimerForLua(), false

function Fight.leave()
  Network.send('m_fight_exit_tos')
  if isLeaving then return end
  isLeaving = true
  answer:BeginTimerDelay(SILENCE, function()
    isLeaving = false
    -- Without a connection the player is asked already.
    if not LoginManager.Instance.isConnectSuccess then return end
    LoginManager.Instance:ReturnLogin()
    Toasts.show '服务器没有回应，请重新登录'
  end)
end

local function end_leaving()
  answer:StopTimer()
  isLeaving = false
end

Events.on(CoreEvent.SCENE_ENTER_SCENE, end_leaving)

-- Sets the words of the result panel, and an outcome in place of victory or defeat, also when the panel is open already.
function Fight.tell(words, outcome)
  Fight.words, Fight.outcome = words, outcome
  local result = Panels.find(PanelIds.FIGHT_WIN_PANEL)
  if result then result:describe() end
end

-- The card of another player closes by itself, and stays open if it is an invitation.
local function close_town()
  for _, id in ipairs { PanelIds.MAIN_PANEL, PanelIds.NPC_DIALOG, PanelIds.WORLD_MAP_PANEL, PanelIds.MAIN_ROLE_PANEL, PanelIds.BAG_PANEL,
    PanelIds.PET_MAIN, PanelIds.PVP_RANK_PANEL, PanelIds.MY_TEAM } do Panels.close(id) end
end

local function begin()
  Fight.awards, Fight.words, Fight.outcome = {}, nil, nil
  close_town()
end

Events.on(CoreEvent.FIGHT_START, begin)
-- A story's fight begins without the server.
Events.on(CoreEvent.C2L_GUIDE_START_ENTER_FIGHT, begin)

Events.on('m_common_award_notify_toc', function(message)
  for _, award in ipairs(message.awards) do Fight.awards[#Fight.awards + 1] = award end
end)

-- Where no enemy is left for a moment, an arrow leads on. A fight that is won ends sooner, except a trial: it has one wave.
local ENEMY, LOOK, MOMENT = 4, 0.5, 1
local guide, quiet = TimerForLua(), 0

local function find_enemy()
  for _, other in ipairs(EntityManager.Instance:GetAllEntity()) do
    if other.camp == ENEMY and not other.IsDead then return other end
  end
end

local function lead_on()
  quiet = 0
  guide:StopTimer()
  guide:BeginTimerBeat(LOOK, function()
    local enemy = find_enemy()
    quiet = enemy and 0 or quiet + LOOK
    -- The core does not count enemies that still appear, and would show the arrow over them.
    local isGoingOn = quiet > MOMENT and ScenesManager.Instance.fightType ~= FightType.CREATE_ROLE
    if isGoingOn or enemy and enemy.isBorn then UIHudManager.Instance:HudGoTips() end
  end)
end

-- The server does not judge a trial. It is won when no enemy is left.
function Fight.endTrial()
  Panels.close 'guide'
  guide:StopTimer()
  Panels.show(PanelIds.FIGHT_WIN_PANEL, quiet > 0, {})
end

-- The result covers neither the last enemy's fall nor its loot.
local FALL_SECONDS = 3.5
local fall = TimerForLua()

Events.on('m_fight_result_toc', function(result)
  local isWon = result.victory_camp == result.self_camp
  -- The core picks up the drops that still lie about.
  CoreDispatcher.Dispatch(CoreEvent.FIGHT_SERVER_RESULT, isWon)
  if isWon and Fight.stage == Fight.COURT then Progress.mark 'FIRST_VICTORY' end
  Panels.close('guide')
  guide:StopTimer()
  -- Where the time ran out, an enemy could still fall, and would contradict the defeat.
  local hero = EntityManager.Instance.EntityRole
  local isLate = not isWon and hero and not hero.IsDead
  fall:BeginTimerDelay(isLate and 0 or FALL_SECONDS, function() Panels.show(PanelIds.FIGHT_WIN_PANEL, isWon, Fight.awards) end)
end)

Events.on(CoreEvent.FIGHT_GO, function()
  if not Progress.has 'FIRST_VICTORY' then Panels.show('guide') end
  lead_on()
end)

-- A fight's last arrow must not stay over the next scene.
Events.on(CoreEvent.SCENE_ENTER_SCENE, function() UIHudManager.Instance:HudGoTips() end)

local function finish()
  guide:StopTimer()
  fall:StopTimer()
  end_leaving()
  -- Some fights begin without `Fight.enter`, and must not count as the court's.
  Fight.stage = nil
  for _, id in ipairs { PanelIds.FIGHT_WIN_PANEL, PanelIds.FIGHT_PAUSE_PANEL, 'guide' } do Panels.close(id) end
end

-- The server leads back to the town.
Events.on(CoreEvent.FIGHT_EXIT, finish)
-- Nothing else ends the fight of a player who has to log in again.
Events.on(CoreEvent.LOGIN_RESET_LOGIN, finish)

return Fight
