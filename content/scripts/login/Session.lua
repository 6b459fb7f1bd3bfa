-- From the connected server to the role in the game.
local Channel = require 'login.Channel'
local Events = require 'base.Events'
local Fight = require 'fight.Fight'
local Network = require 'network.Network'
local Panels = require 'base.Panels'
local PanelIds = require 'base.PanelIds'
local Player = require 'login.Player'
local Servers = require 'login.Servers'
local Settings = require 'base.Settings'
local Toasts = require 'common.Toasts'

-- `reserved` is the id under which an account without a role tries out heroes.
local Session = { account = '', reserved = '0', isAwaitingAnswer = false }
-- The accounts of all logins that the server at that address has not answered yet, in their order.
local unanswered, address = {}, ''

function Session.start(account)
  -- At the login no role is chosen yet, whatever happened to the last one.
  Player.id = '0'
  Session.account, Session.isAwaitingAnswer = account, true
  ServerListManager.Instance.account = account
  LoginManager.Instance:EnterGame()
end

Events.on(CoreEvent.SOCKET_CONNECT_SUCCESS_TO_LUA, function()
  -- A resumed session goes on where it was.
  if not Session.isAwaitingAnswer then return end
  local server = ServerListManager.Instance
  local present = tostring(server.selectIp) .. ':' .. server.selectPort
  if present ~= address then unanswered, address = {}, present end
  unanswered[#unanswered + 1] = Session.account
  LoginManager.Instance:LoginServer(Session.account, tonumber(Servers.chosen.server_id))
end)

Events.on('m_client_login_toc', function(answer)
  -- While a slow server was silent, the player may have entered another account.
  if (table.remove(unanswered, 1) or Session.account) ~= Session.account then return end
  -- After a lost connection the login may go out twice. A second choice of the role would load the town again.
  if not Session.isAwaitingAnswer then return end
  Session.isAwaitingAnswer = false
  if not answer.succ then return LoginManager.Instance:ReturnLogin() end
  Global.Instance.ServerNowTime = tonumber(answer.time)
  -- The settings must hold already: a new account may fight before it enters the game.
  Settings.apply()
  local role = answer.roles[1]
  if role then return Network.send('m_client_select_tos', { role_id = role.role_id }) end
  Session.reserved = answer.last_role
  Panels.close(PanelIds.LOGIN_PANEL)
  Panels.show(PanelIds.ROLECREATE_PANEL)
end)

Events.on('m_client_enter_game_toc', function(enter)
  local base, hero = enter.role_base, enter.hero
  Player.set { role_id = enter.role_id, role_name = base.role_name, hero_id = base.job, level = hero.level }
  Player.exp, Global.Instance.fp = hero.exp, hero.fight_power
  Channel.reportEntry()
end)

-- The loading picture takes the place of these panels. Closed any sooner, they would leave a bare lake for a moment.
Events.on(CoreEvent.SCENE_START_CHANGE_SCENE, function()
  for _, id in ipairs { PanelIds.LOGIN_PANEL, PanelIds.ROLECREATE_PANEL } do Panels.close(id) end
end)

Events.on(Events.TRIAL_WANTED, function(hero, stage)
  Player.set { role_id = Session.reserved, role_name = '', hero_id = hero, level = 20 }
  Fight.enter(Fight.TRIAL, stage, hero)
end)

-- After a trial fight the player still has to pick a hero. The choice shows over the login's scene, not over the stopped fight.
Events.on(CoreEvent.FIGHT_EXIT, function()
  if Player.name == '' then ScenesManager.Instance:SwapScene(SceneId.Login) end
end)

-- The core asks for an account there, but this one is still logged in.
Events.on(CoreEvent.SCENE_ENTER_SCENE, function()
  local isChoosing = Player.id ~= '0' and Player.name == ''
  if not isChoosing or ScenesManager.Instance.currSceneType ~= SceneType.Login then return end
  for _, id in ipairs { PanelIds.LOGIN_PANEL, PanelIds.EXP_PANEL, PanelIds.PHONE_INFO_PANEL } do Panels.close(id) end
  Panels.show(PanelIds.ROLECREATE_PANEL)
end)

-- Another client logged in with the same account.
Events.on('m_client_close_toc', function()
  LoginManager.Instance:ReturnLogin()
  Toasts.show '这个账号在别处登录了'
end)

-- Without it the other players would see the role stand there until the server gives it up. The role may enter the game while the
-- answer to its choice is still on its way, so the logout is sent before that, too.
local function log_out() Network.send('m_client_logout_tos') end

Events.on(CoreEvent.C2L_APPLICATION_QUIT, log_out)

-- The core has forgotten the server too.
Events.on(CoreEvent.LOGIN_RESET_LOGIN, function()
  log_out()
  Player.id, Servers.chosen, unanswered = '0', nil, {}
  Panels.closeAll()
end)

return Session
