-- What the phone and its channel do for the game, to be tried by hand.
local Channel = require 'login.Channel'
local Panel = require 'base.Panel'
local Player = require 'login.Player'

-- The channel knows its functions by number.
local SHARE = 1
-- The id under which the recording is kept, as if a friend had sent it.
local VOICE_ID = 1
local NETWORKS = { [0] = '未知', '无线', '2G', '3G', '4G' }

local PhonePanel = Panel.class('PhonePanel', 'ThirdUICanvas')

function PhonePanel:opened()
  self:onClick('Window/BtnClose', self.close)
  self:bindChannel()
  self:bindVoice()
  self:bindDevice()
end

function PhonePanel:say(line)
  self:addLine('Window/Stage/TxtLog', line, 4)
end

function PhonePanel:bindChannel()
  local channel = SDKHandler.Instance
  local function onClick(button, action)
    self:onClick('Window/Buttons/' .. button, function()
      if SDK.isLogin then action() else self:say '没有渠道：game.txt 里 IsSdk = 1 才有' end
    end)
  end
  onClick('BtnPay', function() Channel.buy('lotus_lamp', '荷花灯', 600) end)
  onClick('BtnShare', function()
    if channel:isSpecialFunctionOpen(SHARE, '') then channel:invokeSpecialFunction(SHARE, '') else self:say '渠道不能分享' end
  end)
  self:hear(CoreEvent.C2L_SDK_SHARE_SUCCESS, function() self:say '分享成功' end)
  self:onClick('Window/Buttons/BtnLogout', function() channel:LogoutSDK '' end)
  self:onClick('Window/Buttons/BtnRestart', LuaExtendLib.RestartApp)
end

function PhonePanel:bindVoice()
  local voice = VoiceCallback.Instance
  local isRecording, isKept = false, false
  local function record(isOn)
    isRecording = isOn
    self:setText('Window/Buttons/BtnRecord/Text', isOn and '停止' or '录音')
    if isOn then VoiceTool.StartToRecordVoice() else VoiceTool.StopTalk() end
  end
  self:onClick('Window/Buttons/BtnRecord', function() record(not isRecording) end)
  self:onClick('Window/Buttons/BtnPlay', function()
    if not isKept then return self:say '还没有录音' end
    self:say '正在播放……'
    VoiceTool.PlayRecordVoice(VOICE_ID)
  end)
  voice:AddLuaFuncToTalkEndCallback(function(text, recording)
    voice:WriteVoiceToFile(recording, VOICE_ID)
    isKept = true
    self:say(('%s（%d秒）'):format(text, voice:GetTalkTime()))
  end)
  voice:AddLuaFuncToPlaySoundCompleteCallback(function() self:say '播放完了' end)
  self:keep(function()
    voice:AddLuaFuncToTalkEndCallback(nil)
    voice:AddLuaFuncToPlaySoundCompleteCallback(nil)
    if isRecording then VoiceTool.StopTalk() end
  end)
end

function PhonePanel:bindDevice()
  local device = NativeFunctionTool.Instance
  self:onClick('Window/Buttons/BtnVibrate', function()
    device:Vibrate()
    self:say '手机震了一下'
  end)
  self:onClick('Window/Buttons/BtnCopy', function()
    device:copyToClipboard(Player.id)
    self:say('已复制角色编号 ' .. Player.id)
  end)
  self:onClick('Window/Buttons/BtnShot', function()
    device:LoadSharePic(function(picture) self:showShot(picture) end, 'share.png')
  end)
  self:keep(function() self:dropShot() end)
  self:hear(CoreEvent.C2L_PHONE_INFO, self.showFacts)
  self:hear(CoreEvent.C2L_WIFI_INFO, self.showFacts)
  self:showFacts()
end

function PhonePanel:showFacts()
  local phone, device = PhoneInfo.Instance, NativeFunctionTool.Instance
  self:setText('Window/Stage/TxtFacts', table.concat({
    phone.m_time,
    ('%.0f%%'):format(phone.m_battery * 100),
    ('%s  %d dBm'):format(NETWORKS[device:GetNetworkType()], phone.m_wifilevel),
    ('%d 毫秒'):format(phone.m_heartBeatInterval),
    device:GetCarrierName(),
    device:GetSystemAvaialbeMemorySize(),
    ('%s / %s'):format(device:GetRomAvailableSize(), device:GetRomTotalSize()),
  }, '\n'))
end

-- The picture may come after the panel has gone.
function PhonePanel:showShot(picture)
  if not self.root then return picture:Destroy() end
  self:dropShot()
  self.shot = picture
  self:part('Window/Frame/Shot', 'UiRawImage').Picture = picture
  self:find('Window/Frame/Shot').Active = true
end

function PhonePanel:dropShot()
  if self.shot then self.shot:Destroy() end
  self.shot = nil
end

return PhonePanel
