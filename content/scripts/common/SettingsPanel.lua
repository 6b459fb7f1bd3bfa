-- Settings for sound and graphics. Every change reaches the core at once and is kept.
local Panel = require 'base.Panel'
local Panels = require 'base.Panels'
local Settings = require 'base.Settings'

local SettingsPanel = Panel.class('SettingsPanel', 'ThirdUICanvas')

function SettingsPanel:opened()
  self:onClick('Window/BtnClose', self.close)
  self:onClick('Window/BtnPhone', function()
    self:close()
    Panels.show 'phone'
  end)
  self:onClick('Window/BtnExit', LuaExtendLib.ExitApp)
  self:bindSounds()
  self:bindToggle('TogShadow', Settings.get 'shadowLevel' > 0, function(isOn) Settings.set('shadowLevel', isOn and 1 or 0) end)
  self:bindToggle('TogHorse', Settings.get 'horseLevel' > 0, function(isOn) Settings.set('horseLevel', isOn and 1 or 0) end)
  self:bindChoice('DropQuality', 'graphicsLevel', 'enviorLevel', 'textureLevel')
  self:bindChoice('DropEffects', 'effectLevel')
  self:bindSlider('People', Settings.get 'personNum', '同屏人数　%d', 1, function(count) Settings.set('personNum', count) end)
end

function SettingsPanel:bindSounds()
  local audio = AudioManager.Instance
  self:bindToggle('TogMusic', audio.MusicBgSet, function(isOn) audio.MusicBgSet = isOn end)
  self:bindToggle('TogSound', audio.MusicEffectSet, function(isOn) audio.MusicEffectSet = isOn end)
  self:bindSlider('Volume', audio.Volume, '音量　%d', 100, function(volume)
    audio.Volume = volume
    audio:SaveVolume(volume)
  end)
end

function SettingsPanel:bindToggle(name, isOn, change)
  local toggle = self:part('Window/' .. name, 'Toggle')
  toggle.IsOn = isOn
  self:keep(UIEventHandler.AddToggleListener(toggle, function(_, isNowOn) change(isNowOn) end))
end

-- The slider's text shows the value times `units`.
function SettingsPanel:bindSlider(name, value, format, units, change)
  local slider = self:part('Window/Slider' .. name, 'Slider')
  local function show(shown) self:setText('Window/Txt' .. name, format:format(shown * units + 0.5)) end
  slider.Value = value
  show(value)
  self:keep(UIEventHandler.AddSliderValueChangeListener(slider, function(_, changed)
    change(changed)
    show(changed)
  end))
end

-- One choice sets all the named levels together. They count from 1.
function SettingsPanel:bindChoice(name, ...)
  local choice, levels = self:part('Window/' .. name, 'UiDropDown'), { ... }
  choice.Value = Settings.get(levels[1]) - 1
  self:keep(UIEventHandler.AddDropdownListener(choice, function(index)
    for _, level in ipairs(levels) do Settings.set(level, index + 1) end
  end))
end

return SettingsPanel
