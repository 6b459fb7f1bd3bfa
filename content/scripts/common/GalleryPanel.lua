-- One of everything that panels are made of, for trying out.
local Panel = require 'base.Panel'
local Panels = require 'base.Panels'
local Settings = require 'base.Settings'
local Toasts = require 'common.Toasts'

local OUT_BACK = 27

local GalleryPanel = Panel.class('GalleryPanel', 'ThirdUICanvas')

function GalleryPanel:opened()
  self:onClick('Window/BtnClose', self.close)
  self:bindButtons()
  self:bindControls()
  self:startTweens()
end

function GalleryPanel:log(...)
  self:addLine('Window/Stage/TxtLog', table.concat({ ... }, ' '), 3)
end

function GalleryPanel:bindButtons()
  local function say(word) return function() self:log(word) end end
  -- Two listeners at the tail and one at the head run in the order 一, 二, 三.
  local main = self:part('Window/Buttons/BtnMain', 'Button')
  self:keep(UIEventHandler.AddButtonClickListenerToTail(main, say '二', true))
  self:keep(UIEventHandler.AddButtonClickListenerToTail(main, say '三', true))
  self:keep(UIEventHandler.AddButtonClickListenerToHead(main, say '一', true))
  self:onClick('Window/BtnPhone', function()
    self:close()
    Panels.show 'phone'
  end)
  self:onClick('Window/BtnMore', function()
    self:close()
    Panels.show 'widgets'
  end)
  self:onClick('Window/Buttons/BtnQuiet', function() Toasts.show '湖上起风了' end)
  self:onClick('Window/Buttons/BtnWarning', LuaExtendLib.ExitApp)
end

function GalleryPanel:bindControls()
  local audio = AudioManager.Instance
  local music, sound = self:part('Window/TogMusic', 'Toggle'), self:part('Window/TogSound', 'Toggle')
  music.IsOn, sound.IsOn = audio.MusicBgSet, audio.MusicEffectSet
  self:keep(UIEventHandler.AddToggleListener(music, function(_, isOn) audio.MusicBgSet = isOn end))
  self:keep(UIEventHandler.AddToggleListener(sound, function(_, isOn) audio.MusicEffectSet = isOn end))

  local volume = self:part('Window/SliderVolume', 'Slider')
  volume.Value = audio.Volume
  self:setText('Window/TxtVolume', ('%d'):format(audio.Volume * 100 + 0.5))
  self:keep(UIEventHandler.AddSliderValueChangeListener(volume, function(_, value)
    audio.Volume = value
    self:setText('Window/TxtVolume', ('%d'):format(value * 100 + 0.5))
  end))
  self:keep(function() audio:SaveVolume(audio.Volume) end)
  self:keep(UIEventHandler.AddInputendEditListener(self:part('Window/InputName', 'UiInputField'), function(_, text)
    self:log('名字', text)
  end))
  local quality = self:part('Window/DropQuality', 'UiDropDown')
  quality.Value = Settings.get('graphicsLevel') - 1
  self:keep(UIEventHandler.AddDropdownListener(quality, function(index)
    Settings.set('graphicsLevel', index + 1)
    self:log('画质', index)
  end))
end

-- These tweens go on while the game is slowed down.
function GalleryPanel:startTweens()
  local function rect(name) return self:part('Window/Stage/' .. name, 'UiRect') end
  local lantern, coin, ring = rect 'Lantern', rect 'Coin', rect 'Ring'
  local place = self:find('Window/Stage/Lantern').LocalPosition
  TweenTools.DoLocalPingPongForLua(lantern, place, place + Vector3(0, 24, 0), 1)
  TweenTools.DoPingPongScaleForLua(coin, Vector3(1, 1, 1), Vector3(0.1, 1, 1), 0.8)
  TweenTools.DoScaleForLua(ring, 1.3, 0.6, OUT_BACK)
  TweenTools.DoFadePingPongForLua(self:part('Window/Stage/Ring', 'Graphic'), 0.2, 1.2)
  self:fillBar()
  self:keep(function()
    for _, target in ipairs { lantern, coin, self:part('Window/Stage/Ring', 'Graphic') } do TweenTools.StopTweenForLua(target) end
  end)
end

-- The bar fills again and again until the panel closes.
function GalleryPanel:fillBar()
  local bar = self:part('Window/Stage/Bar/Fill', 'Image')
  local timer, filled = UnscaleTimerForLua(), 0
  timer:BeginTimer(0, 0, function()
    filled = (filled + 0.005) % 1
    bar.FillAmount = filled
  end, nil)
  self:keep(function() timer:StopTimer() end)
end

return GalleryPanel
