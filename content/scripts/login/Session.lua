-- From the connected server to the role in the game.
local Channel = require 'login.Channel'
local Events = require 'base.Events'
local Graphics = require 'common.Graphics'
local Network = require 'network.Network'
local Panels = require 'base.Panels'
local PanelIds = require 'base.PanelIds'
local Player = require 'login.Player'
local Servers = require 'login.Servers'

local Session = { account = '' }

function Session.start(account)
  Session.account = account
  ServerListManager.Instance.account = account
  LoginManager.Instance:EnterGame()
end

Events.on(CoreEvent.SOCKET_CONNECT_SUCCESS_TO_LUA, function()
  -- A resumed session goes on where it was.
  if Player.id == '0' then LoginManager.Instance:LoginServer(Session.account, tonumber(Servers.chosen.server_id)) end
end)

Events.on('m_client_login_toc', function(answer)
  Global.Instance.ServerNowTime = tonumber(answer.time)
  local role = answer.roles[1]
  if not role then return Events.send(CoreEvent.LUA_SHOW_QUICK_TIPS, '这个账号还没有角色') end
  Player.set(role)
  Network.send('m_client_select_tos', { role_id = role.role_id })
end)

Events.on('m_client_enter_game_toc', function()
  Graphics.apply()
  Panels.close(PanelIds.LOGIN_PANEL)
  Panels.show(PanelIds.MAIN_ROLE_PANEL)
  Channel.reportEntry()
end)

-- The server says where the role stands; others who come are the scene's business.
Events.on('m_map_enter_toc', function(enter)
  if enter.return_self then ScenesManager.Instance:SwapScene(enter.map_id, enter.map_param) end
end)

-- The core has forgotten the server too.
Events.on(CoreEvent.LOGIN_RESET_LOGIN, function()
  Player.id, Servers.chosen = '0', nil
  for _, id in ipairs { PanelIds.MAIN_ROLE_PANEL, PanelIds.TEST_UI, PanelIds.PHONE_INFO_PANEL } do Panels.close(id) end
end)

return Session
