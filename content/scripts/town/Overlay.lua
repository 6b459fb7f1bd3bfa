-- What lies over the scene: its main panel, the stick, the plates over heads and the chat.
local Panels = require 'base.Panels'
local PanelIds = require 'base.PanelIds'

local Overlay = {}

-- The stick is only not drawn, so that keys still lead the hero away.
function Overlay.show(isShown)
  UtilsForUI.GetComponent(ViewTree.MainUICanvas, 'Canvas').Enabled = isShown
  ViewTree.HudCanvas.Active = isShown
  local chat = Panels.find(PanelIds.CHAT_MAIN)
  if chat then chat.root.Active = isShown end
end

return Overlay
