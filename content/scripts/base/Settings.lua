-- The player's graphics settings: kept among the preferences, handed to the core at login and whenever one changes.
-- Each has the name of its field in the core, the key under which it is kept, and its value until the player chooses.
local KNOWN = {
  graphicsLevel = { key = 'GRAPHIC_QUALITY_SET', first = 3 },
  effectLevel = { key = 'EFFECT_LEVEL_SET', first = 3 },
  enviorLevel = { key = 'ENVIOR_LEVEL_SET', first = 3 },
  textureLevel = { key = 'MODEL_LEVEL_SET', first = 3 },
  shadowLevel = { key = 'SHADOW_SET', first = 1 },
  personNum = { key = 'PERSON_NUM_SET', first = 20 },
  maxQualityLevel = { key = 'MAX_QUALITY_SET', first = 1 },
  horseLevel = { key = 'OTHER_HORSE_SET', first = 1 },
}

local Settings = {}

function Settings.get(name)
  return tonumber(Preferences.GetText(KNOWN[name].key, '')) or KNOWN[name].first
end

function Settings.apply()
  local data = GameSettingData()
  for name in pairs(KNOWN) do data[name] = Settings.get(name) end
  GameSettingManager.Instance:UpdateGameSetting(data)
end

function Settings.set(name, value)
  Preferences.Set(KNOWN[name].key, tostring(value))
  Settings.apply()
end

return Settings
