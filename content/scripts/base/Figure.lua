-- A figure in a panel, on the part "Figure" of its template. It stands on a stage far above the world, where no other camera
-- looks, and the player turns it with a finger.
local Bag = require 'hero.Bag'
local Player = require 'login.Player'
local Things = require 'hero.Things'

local Figure = {}

-- The layers of stages, of all figures in panels, and of the effects of their skills.
local STAGE, PANELS, EFFECTS = 19, 4, 0
local HEIGHT, DEPTH, TILT = 5000, 10, 8
-- Stages stand one above another, so that no panel shows the figure of another one that is open, too.
local STOREY, STOREYS = 50, 20
local raised = 0
local UNITS = 160
-- Seconds between two looks at the window's size.
local LOOK = 0.2

-- `units` are screen units for one unit of the figure: 160 unless given.
function Figure.show(panel, path, look, units)
  if not UtilsForUI.GetComponent(panel:find(path .. '/Picture'), 'UiRawImage').Picture then
    Figure.raise(panel, path, units or UNITS)
    panel:keep(function() UIModelManager.Instance:DisposeModel(path) end)
  end
  local request = UIModelData()
  request.key, request.parent, request.lookDataForLua = path, panel:find(path .. '/Stage/Stand'), look
  UIModelManager.Instance:ShowModel(request)
end

-- Builds the stage, and returns the object on which the figure stands. The stage's picture fills the whole screen, so a touch on
-- the screen is a touch at the same place on the stage.
function Figure.raise(panel, path, units)
  local place = panel:find(path)
  local picture = UtilsForUI.GetComponent(place:Find 'Picture', 'UiRawImage')
  local stage, stand = place:Find 'Stage', place:Find 'Stage/Stand'
  raised = (raised + 1) % STOREYS
  stage.Position, stage.Angles = Vector3(0, HEIGHT + raised * STOREY, 0), Vector3(TILT, 0, 0)
  local camera = UtilsForUI.GetComponent(stage, 'Camera')
  camera.LayerMask = 2 ^ STAGE + 2 ^ PANELS + 2 ^ EFFECTS
  stand.Layer = STAGE
  local texture
  -- Where the stand was last put. Panels may lift it from there.
  local floor = stand.LocalPosition
  local function drop() if texture then texture:Return() end end
  local function fit()
    if texture and texture.Width == Screen.PixelWidth and texture.Height == Screen.PixelHeight then return end
    drop()
    local size, middle = Screen.Size, panel.root.Position
    texture = TextureManager.Instance:CreateRenderTexture(Screen.PixelWidth, Screen.PixelHeight)
    picture.Picture, picture.Rect.Size, picture.Object.Position = texture, size, middle
    camera.HalfHeight, camera.Target = size.y / units / 2, texture
    local lift = stand.LocalPosition - floor
    floor = (place.Position - middle) / units + Vector3(0, 0, DEPTH)
    stand.LocalPosition = floor + lift
  end
  fit()
  picture.Enabled, camera.Enabled = true, true
  -- The player may resize the window.
  local timer = TimerForLua()
  timer:BeginTimerBeat(LOOK, fit)
  panel:keep(function()
    timer:StopTimer()
    drop()
  end)
  return stand
end

-- The look of a row of "Char".
function Figure.lookOf(kind)
  local row, look = ScenesManager.GetConfigChar(kind), LookDataForLua()
  look.modelId, look.bodySkinId, look.bodyMatId = row.ModelId, row.BodySkinId, row.BodyMatId[1]
  look.weaponSkinId, look.weaponMatId = row.WeaponSkinId, row.WeaponMatId
  return look
end

-- The hero's present look; nil while there is no hero.
function Figure.ownLook()
  local hero = ScenesManager.Instance.entityRole
  if not hero then return nil end
  local own, look = hero.entityData, Figure.lookOf(Player.hero)
  -- In a story the player may lead another hero.
  if own.career == Player.hero then
    look.modelId, look.bodySkinId, look.bodyMatId = own.modelId, own.bodySkinId, own.bodyMatId
    look.headSkinId, look.headMatId = own.headdressSkinId, own.headdressMatId
    look.backSkinId, look.backMatId = own.backdressSkinId, own.backdressMatId
    look.weaponSkinId, look.weaponMatId = own.weaponSkinId, own.weaponMatId
  end
  -- The record doesn't change when the hero takes another weapon.
  Things.arm(look, Bag.findWorn())
  return look
end

return Figure
