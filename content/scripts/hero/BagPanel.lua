-- The player's goods. The worn weapon is marked.
local Bag = require 'hero.Bag'
local Events = require 'base.Events'
local Panel = require 'base.Panel'
local Things = require 'hero.Things'

local BagPanel = Panel.class('BagPanel', 'SecondUICanvas')

function BagPanel:opened()
  self.rows = {}
  self:onClick('Window/BtnClose', self.close)
  self:onClick('Window/Card/BtnWear', function() Bag.wear(self.chosen) end)
  self:hear(Events.BAG_CHANGED, self.fill)
  self:hear(Events.CROWD_CHANGED, self.showWorn)
  self:fill()
  Bag.refresh()
end

-- Rows stay, so that a tap at this moment still counts.
function BagPanel:fill()
  while #self.rows > #Bag.things do table.remove(self.rows):Destroy() end
  local former = self.chosen
  -- The list opens at the worn weapon, or at a new one. The thing that was chosen may have been used up.
  if not self.chosen or not Bag.has(self.chosen) then
    self.chosen = Bag.has(Bag.findWorn()) and Bag.findWorn() or Bag.findWeapon() or Bag.things[1] and Bag.things[1].type_id
  end
  local rows = {}
  for i, thing in ipairs(Bag.things) do
    self:showThing(i, thing)
    -- The ids become the rows' names, which decide the sound of a press.
    rows[i] = 'Tog' .. thing.type_id
  end
  if self.chosen then
    local view = self:part('Window/Things', 'FindAndShowChild')
    view:SetChildrenIdList(table.concat(rows, ';'))
    -- The player may have scrolled on.
    if self.chosen ~= former then view:FindAndShowItemById('Tog' .. self.chosen) end
  end
  self:showWorn()
end

function BagPanel:showWorn()
  for i, thing in ipairs(Bag.things) do self.rows[i]:Find 'Worn'.Active = thing.type_id == Bag.findWorn() end
  self:describe()
end

function BagPanel:showThing(place, thing)
  local row = self.rows[place] or self:copyRow 'Window/Things/Content/TogThing'
  self.rows[place] = row
  SpriteManager.Instance:SetImage(UtilsForUI.GetComponent(row, 'Image'), 'cell_' .. Things.qualityOf(thing.type_id), false)
  Things.paint(Panel.partOf(row, 'Icon', 'Image'), thing.type_id)
  Panel.partOf(row, 'TxtName', 'Text').Text = Things.nameOf(thing.type_id)
  Panel.partOf(row, 'TxtCount', 'Text').Text = thing.num > 1 and thing.num or ''
  local toggle = UtilsForUI.GetComponent(row, 'Toggle')
  toggle:SetQuietly(thing.type_id == self.chosen)
  UIEventHandler.AddToggleListener(toggle, function(_, isOn)
    if not isOn then return end
    self.chosen = thing.type_id
    self:describe()
  end)
end

function BagPanel:describe()
  local kind = self.chosen
  local isWorn = kind == Bag.findWorn()
  self:find('Window/Card/Icon').Active = kind ~= nil
  if kind then Things.paint(self:part('Window/Card/Icon', 'Image'), kind) end
  self:setText('Window/Card/TxtName', kind and Things.nameOf(kind) or '空空如也')
  self:setText('Window/Card/TxtWords', kind and self:wordsOf(kind, isWorn) or '去竹院走一趟，\n总有收获。')
  self:find('Window/Card/BtnWear').Active = kind ~= nil and Things.isWeapon(kind) and not isWorn
end

function BagPanel:wordsOf(kind, isWorn)
  local lines = { Things.wordsOf(kind) }
  if Things.deedOf(kind) then lines[#lines + 1] = '<color=#D9B66A>' .. Things.deedOf(kind) .. '</color>' end
  if isWorn then lines[#lines + 1] = '正佩在身上。' end
  return table.concat(lines, '\n')
end

return BagPanel
