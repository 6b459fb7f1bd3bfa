-- The second panel of the gallery: menus, rich texts, ranges, strips and buttons that are held.
local Panel = require 'base.Panel'
local Things = require 'hero.Things'

local WHITE, GOLD, RED = Color(0.96, 0.93, 0.87, 1), Color(0.85, 0.71, 0.42, 1), Color(0.78, 0.33, 0.24, 1)
local PLACES = { { '青石镇', '镇口', '茶摊', '码头' }, { '渡口', '栈桥', '石亭' }, { '竹院', '前院', '狮穴' } }

local WidgetPanel = Panel.class('WidgetPanel', 'ThirdUICanvas')

function WidgetPanel:opened()
  self:onClick('Window/BtnClose', self.close)
  self:fillMenu()
  self:fillWords()
  self:bindRange()
  self:bindRows()
  self:bindButtons()
end

function WidgetPanel:log(...)
  self:addLine('Window/TxtLog', table.concat({ ... }, ' '), 7)
end

function WidgetPanel:add(path, component)
  return UtilsForUI.AddComponent(self:find(path), component)
end

function WidgetPanel:fillMenu()
  local menu = self:part('Window/Menu/Scroll', 'SmartMenu')
  menu:Init()
  for i, place in ipairs(PLACES) do
    menu:AddMenu(place[1])
    for j = 2, #place do menu:AddSubMenu(i - 1, place[j]) end
    menu:SetMenuActive(i - 1, false)
  end
  self:keep(UIEventHandler.AddSmartMenuClickListener(menu, function(i) self:log('菜单', PLACES[i + 1][1]) end))
  self:keep(UIEventHandler.AddSmartMenuValueChangeListener(menu, function(i, j) self:log('选了', PLACES[i + 1][j + 2]) end))
end

function WidgetPanel:fillWords()
  local words = self:part('Window/Words', 'LRichText')
  words:insertText('湖畔灯会今晚开场，', WHITE, 20, '')
  words:insertElement('人人有灯', RED, 32, false, true, RED, '')
  words:insertImage('emoji_smile', 28, 28, WHITE, false, '')
  words:insertText('。从码头 boat house 领一盏', WHITE, 20, '')
  words:insertGif('lantern', 8, '')
  words:insertText('，写上心愿。彩头是', WHITE, 20, '')
  words:insertHyperLink('[断水剑]', GOLD, 20, '103')
  words:insertNewline(1)
  words:insertButton('button_jade', 96, 36, '报名', 20, WHITE, 'lamp,1')
  words:insertElement('先到先得', WHITE, 20, true, false, WHITE, '')
  words:reloadData()
  self:keep(UIEventHandler.AddLRichTextClickListener(words, function(thing) self:log(Things.wordsOf(tonumber(thing))) end))
  self:keep(UIEventHandler.AddLRichTextClickButtonListener(words, function(data) self:log('报名', data) end))
  local notice = self:part('Window/Notice', 'RichText')
  notice.Text = '一盏<quad name=coin size=24 width=1 height=1 />五十，<a href=dock>到码头去买</a>'
  notice.onHrefClick = function(target) self:log('去', target) end
end

function WidgetPanel:bindRange()
  local range = self:add('Window/Range', 'BiSlider')
  range:InitText(self:part('Window/TxtLow', 'Text'), self:part('Window/TxtHigh', 'Text'))
  range:Init(0, 100, 5, 20, 75, function(low) self:log('最低', low) end, function(high) self:log('最高', high) end)
  local number = self:add('Window/Number', 'SliderText')
  number.Step = 10
  number:SetMinValue(0)
  number:SetMaxValue(100)
  number:SetValue(50)
end

function WidgetPanel:bindRows()
  local strip = self:add('Window/Strip', 'FixScrollRect')
  strip.btnLeft, strip.btnRight, strip.moveSpeed = self:part('Window/Strip/BtnLater', 'Button'), self:part('Window/Strip/BtnEarlier', 'Button'), 300
  local pages = self:part('Window/Pages', 'CenterOnChild')
  pages:CheckChildCount()
  pages:AddListener(function(_, page) self:log('第', page, '件') end)
  pages:SetPageIndex(1)
end

function WidgetPanel:bindButtons()
  local held = 0
  self:keep(UIEventHandler.AddLongPressButtonListener(self:find 'Window/BtnHold', function()
    held = held + 1
    self:log('按住', held)
  end, 0.5, 0.1))
  self:add('Window/BtnPress', 'ButtonScale')
  self:keep(UIEventHandler.AddButtonPressListener(self:find 'Window/BtnPress', function(_, isDown)
    self:log(isDown and '按下' or '松开')
  end))
  local lantern = self:add('Window/Lantern', 'SpriteAnimation')
  lantern:InitById(1, 6)
  lantern:Play()
  local drop = self:add('Window/Drop', 'DropDown2')
  drop:Init()
  for _, name in ipairs { '全部', '兵器', '杂物' } do drop:AddButton(name) end
  drop.value = 0
  drop:SetIndexRed(1, true)
  drop:SetRedMain(true)
  drop:AddOnLvChange(function(i)
    drop.value = i
    drop:SetRedMain(false)
    self:log('筛选', i)
  end)
end

return WidgetPanel
