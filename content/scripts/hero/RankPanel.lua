-- A ranking of the throwing game at the lantern feast, with invented names and the player among them.
local Panel = require 'base.Panel'
local Player = require 'login.Player'

local COUNT, MINE = 1000, 387
local FAMILIES = { '沈', '陆', '苏', '顾', '叶', '白', '江', '慕容', '上官', '诸葛' }
local NAMES = { '青竹', '听风', '折柳', '望舒', '拾灯', '渡口老船夫家的小徒弟', '停云' }

local RankPanel = Panel.class('RankPanel', 'SecondUICanvas')

local function name_at(place)
  if place == MINE then return Player.name end
  return FAMILIES[place * 7 % #FAMILIES + 1] .. NAMES[place * 3 % #NAMES + 1]
end

function RankPanel:opened()
  self:onClick('Window/BtnClose', self.close)
  local view = self:part('Window/Table/View', 'LTableView')
  self:keep(UIEventHandler.AddLTableViewDataSourceAdapterListener(view, function(cell, index)
    if not cell then
      cell = LTableViewCell()
      cell.node = self:copyRow 'Window/Table/Row'
    end
    self:fill(cell.node, index + 1)
    return cell
  end))
  view.cellsCount = COUNT
  view:reloadData()
  self:onClick('Window/BtnMine', function() view:SetCenter(MINE - 1) end)
end

function RankPanel:fill(row, place)
  Panel.partOf(row, 'TxtPlace', 'Text').Text = place
  Panel.partOf(row, 'TxtName', 'ReplaceOverlengthWithText'):SetText(name_at(place))
  Panel.partOf(row, 'TxtScore', 'Text').Text = ('%d 筹'):format((COUNT - place) * 3 + 12)
  UtilsForUI.GetComponent(row, 'Image').Color = place == MINE and Color(0.25, 0.64, 0.52, 0.35) or Color(0.96, 0.93, 0.87, place % 2 * 0.05)
end

return RankPanel
