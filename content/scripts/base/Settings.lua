-- The player's graphics settings: kept among the preferences, handed to the core at login and whenever one changes.
local KEYS = {
  graphicsLevel = 'GRAPHIC_QUALITY_SET', effectLevel = 'EFFECT_LEVEL_SET', enviorLevel = 'ENVIOR_LEVEL_SET',
  textureLevel = 'MODEL_LEVEL_SET', shadowLevel = 'SHADOW_SET', personNum = 'PERSON_NUM_SET',
  maxQualityLevel = 'MAX_QUALITY_SET', horseLevel = 'OTHER_HORSE_SET',
}
local DEFAULTS = {
  graphicsLevel = 3, effectLevel = 3, enviorLevel = 3, textureLevel = 3, shadowLevel = 1, personNum = 20, maxQualityLevel = 1, horseLevel = 1,
}

local Settings = {}

function Settings.get(name)
  return tonumber(Preferences.GetText(KEYS[name], '')) or DEFAULTS[name]
end

function Settings.apply()
  local data = GameSettingData()
  for name in pairs(KEYS) do data[name] = Settings.get(name) end
  GameSettingManager.Instance:UpdateGameSetting(data)
end

function Settings.set(name, value)
  Preferences.Set(KEYS[name], tostring(value))
  Settings.apply()
end

return Settings
