-- Account and server for the login.
local Events = require 'base.Events'
local Memory = require 'login.Memory'
local Panel = require 'base.Panel'
local Panels = require 'base.Panels'
local PanelIds = require 'base.PanelIds'
local Servers = require 'login.Servers'
local Session = require 'login.Session'
local Toasts = require 'common.Toasts'

-- The waiting mark hides after six seconds, but the core tries for longer to reach a server. Begun anew, the mark stays.
local ANEW = 3

local LoginPanel = Panel.class 'LoginPanel'

function LoginPanel:opened()
  self.account = self:part('InputAccount', 'UiInputField')
  self.account.Submitted = function() self:enter() end
  self:setText('TxtVersion', '版本 ' .. VersionManager.curVersion:ToString())
  self:onClick('BtnServer', function() Panels.show(PanelIds.SERVERLIST_PANEL) end)
  self:onClick('BtnNotice', function() UpdateWorkPanel2.Open(true) end)
  self:onClick('BtnEnter', self.enter)
  self:hear(Events.SERVER_CHOSEN, self.showServer)
  self:hear(CoreEvent.C2L_SDK_LOGIN_SUCCESS, self.show)
  local waiting, timer = self:find 'Waiting', TimerForLua()
  timer:BeginTimerBeat(ANEW, function()
    if not waiting.Active or LoginManager.Instance.isConnectSuccess then return end
    waiting.Active = false
    waiting.Active = true
  end)
  self:keep(function() timer:StopTimer() end)
end

-- Runs also when the panel is open already, since the player may have logged out of the channel.
function LoginPanel:show()
  self:find('Waiting').Active = false
  self:showAccount()
  self:showServer()
  if not Servers.chosen then ServerListManager.Instance:StartDownloadServerlist() end
end

-- Players of a channel come with its account; others write theirs.
function LoginPanel:showAccount()
  local account = Memory.get 'account'
  if SDK.loginPlatform then account = SDK.isLogin and SDK.Instance.channelUid or '' end
  self.account.Text = account
  self.account.IsInteractive = not SDK.loginPlatform
  self:setText('InputAccount/Placeholder', SDK.loginPlatform and '请登录渠道账号' or '写个账号，新的也行')
end

-- With a channel, the servers are known only after its login.
function LoginPanel:showServer()
  local missing = SDK.loginPlatform and not SDK.isLogin and '登录后可选' or '正在寻找服务器……'
  self:setText('BtnServer/TxtServer', Servers.chosen and Servers.chosen.server_name or missing)
end

function LoginPanel:enter()
  if SDK.loginPlatform and not SDK.isLogin then return SDKHandler.Instance:LoginSDK 'login' end
  local account = UtilsForUI.TrimString(self.account.Text)
  if account == '' then
    self.account:BeginEditing()
    return Toasts.show '先写个账号，新起一个也行'
  end
  if not Servers.chosen then return Toasts.show '服务器还没有找到，请稍等' end
  if not SDK.isLogin then Memory.set('account', account) end
  self:find('Waiting').Active = true
  Session.start(account)
end

return LoginPanel
