-- All places, each a press away.
local Panel = require 'base.Panel'
local Places = require 'town.Places'

local PlacesPanel = Panel.class('PlacesPanel', 'SecondUICanvas')

function PlacesPanel:opened()
  self:onClick('Window/BtnClose', self.close)
  local here = ScenesManager.Instance:GetCurrentSceneID()
  for _, place in ipairs(Places) do
    local row = self:copyRow 'Window/Places/Content/BtnPlace'
    Panel.partOf(row, 'TxtName', 'Text').Text = place.name
    Panel.partOf(row, 'TxtWords', 'Text').Text = place.map == here and '你在这里' or place.words
    self:onPress(UtilsForUI.GetComponent(row, 'Button'), function()
      self:close()
      place.go()
    end)
  end
end

return PlacesPanel
