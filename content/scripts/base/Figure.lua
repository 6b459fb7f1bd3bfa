-- Somebody's figure in a panel, on the part "Figure" of its template. He stands on a stage far above the world, where no other
-- camera looks, and the player turns him with a finger.
local Figure = {}

-- The layer of what only stages show, and that of all figures in panels.
local STAGE, PANELS = 19, 4
local HEIGHT, DEPTH, TILT = 5000, 10, 8
local UNITS = 160

-- Units of the screen for each of the figure's; 160 unless given.
function Figure.show(panel, path, look, units)
  local place = panel:find(path)
  local stand = place:Find 'Stage/Stand'
  if not UtilsForUI.GetComponent(place:Find 'Picture', 'UiRawImage').Picture then
    Figure.raise(panel, place, stand, units or UNITS)
    panel:keep(function() UIModelManager.Instance:DisposeModel(path) end)
  end
  local request = UIModelData()
  request.key, request.parent, request.lookDataForLua = path, stand, look
  UIModelManager.Instance:ShowModel(request)
end

-- The picture keeps its size and its place in the screen's middle, so a finger is where the stage has it.
function Figure.raise(panel, place, stand, units)
  local size, middle = Screen.Size, panel.root.Position
  local texture = TextureManager.Instance:CreateRenderTexture(Screen.PixelWidth, Screen.PixelHeight)
  panel:keep(function() texture:Destroy() end)
  local picture = UtilsForUI.GetComponent(place:Find 'Picture', 'UiRawImage')
  picture.Picture, picture.Rect.Size, picture.Object.Position, picture.Enabled = texture, size, middle, true
  local stage = place:Find 'Stage'
  stage.Position, stage.Angles = Vector3(0, HEIGHT, 0), Vector3(TILT, 0, 0)
  local camera = UtilsForUI.GetComponent(stage, 'Camera')
  camera.LayerMask, camera.HalfHeight, camera.Target, camera.Enabled = 2 ^ STAGE + 2 ^ PANELS, size.y / units / 2, texture, true
  stand.Layer = STAGE
  stand.LocalPosition = (place.Position - middle) / units + Vector3(0, 0, DEPTH)
end

-- A row of "Char" as it looks by nature.
function Figure.lookOf(kind)
  local row, look = ScenesManager.GetConfigChar(kind), LookDataForLua()
  look.modelId, look.bodySkinId, look.bodyMatId = row.ModelId, row.BodySkinId, row.BodyMatId[1]
  look.weaponSkinId, look.weaponMatId = row.WeaponSkinId, row.WeaponMatId
  return look
end

-- The hero as he is dressed.
function Figure.ownLook()
  local hero, look = ScenesManager.Instance.entityRole, LookDataForLua()
  if not hero then return nil end
  local own = hero.entityData
  look.modelId, look.bodySkinId, look.bodyMatId = own.modelId, own.bodySkinId, own.bodyMatId
  look.headSkinId, look.headMatId = own.headdressSkinId, own.headdressMatId
  look.backSkinId, look.backMatId = own.backdressSkinId, own.backdressMatId
  look.weaponSkinId, look.weaponMatId = own.weaponSkinId, own.weaponMatId
  return look
end

return Figure
