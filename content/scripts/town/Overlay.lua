-- What lies over the scene: its main panel, the stick and the plates over heads.
local Overlay = {}

-- The stick is only not drawn, so that keys still lead the hero away.
function Overlay.show(isShown)
  UtilsForUI.GetComponent(ViewTree.MainUICanvas, 'Canvas').Enabled = isShown
  ViewTree.HudCanvas.Active = isShown
end

return Overlay
