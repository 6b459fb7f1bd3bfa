-- How much of the game is drawn. The choice is kept here; the core carries it out.
local Graphics = {}

-- From the quickest to the richest.
local CHOICES = {
  { graphicsLevel = 1, effectLevel = 1, enviorLevel = 1, textureLevel = 2, shadowLevel = 0, personNum = 10, maxQualityLevel = 0, horseLevel = 0 },
  { graphicsLevel = 2, effectLevel = 2, enviorLevel = 2, textureLevel = 3, shadowLevel = 1, personNum = 20, maxQualityLevel = 0, horseLevel = 1 },
  { graphicsLevel = 3, effectLevel = 3, enviorLevel = 3, textureLevel = 3, shadowLevel = 1, personNum = 30, maxQualityLevel = 1, horseLevel = 1 },
}

function Graphics.choice()
  return math.max(1, math.min(#CHOICES, Preferences.GetInt(LocalPrefs.GRAPHIC_QUALITY_SET, #CHOICES)))
end

function Graphics.choose(number)
  Preferences.Set(LocalPrefs.GRAPHIC_QUALITY_SET, number)
  Graphics.apply()
end

function Graphics.apply()
  local settings = GameSettingData()
  for name, level in pairs(CHOICES[Graphics.choice()]) do settings[name] = level end
  GameSettingManager.Instance:UpdateGameSetting(settings)
end

return Graphics
