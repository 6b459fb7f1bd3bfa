-- The base of all panels: loads a template onto a layer. Everything that a panel binds through these functions is undone when
-- the panel closes.
local Events = require 'base.Events'
local refuse = require 'base.Refuse'

-- How far the player may walk before a panel about a person closes.
local FAR = 1
-- Real seconds in which a second click belongs to a double click.
local DOUBLE_CLICK = 0.3

local Panel = {}
Panel.__index = Panel

-- A class of panels: its template's name, and the layer's canvas on which it lies.
function Panel.class(template, layer)
  local class = setmetatable({ template = template, layer = layer or 'FirstUICanvas' }, Panel)
  class.script = debug.getinfo(2, 'S').short_src
  class.__index = class
  function class.new() return setmetatable({ undos = {} }, class) end
  return class
end

function Panel:load()
  -- The template is loaded, and the function called, before `DownLoadPanel` returns.
  LuaExtendLib.DownLoadPanel(self.template, function(template)
    self.root = template:Copy(nil)
    UtilsForUI.AddPanel(ViewTree[self.layer], self.root)
  end)
  self:keep(function()
    if self.root then self.root:Destroy() end
    self.root = nil
    LuaExtendLib.UnloadAsset('Prefab/UI/ModulePanel/' .. self.template)
  end)
  if not self.root then error(self.script .. ': there is no template ' .. self.template, 0) end
  self:opened()
end

-- Panels bind their parts here.
function Panel:opened() end

local function report(problem)
  UDebug.LogError(debug.traceback(problem, 2))
end

-- One undo that fails does not keep the panel open.
function Panel:close()
  while #self.undos > 0 do xpcall(table.remove(self.undos), report) end
end

-- Runs the function when the panel closes.
function Panel:keep(undo)
  self.undos[#self.undos + 1] = undo
end

function Panel:find(path)
  return self.root:Find(path) or refuse(self.template .. ' has no part ' .. path)
end

-- A component on a part of any object: on a row of a list, for one.
function Panel.partOf(object, path, component)
  local part = object:Find(path) or refuse(object.Name .. ' has no part ' .. path)
  return UtilsForUI.GetComponent(part, component)
    or refuse(path .. ' has no ' .. component .. '; UtilsForUI.Components.cs lists the names that scripts can ask for')
end

function Panel:part(path, component)
  return Panel.partOf(self.root, path, component)
end

-- An input field for words that other players read. Letters that the font lacks become boxes; they would be invisible.
function Panel:field(path)
  local field = self:part(path, 'UiInputField')
  field.Changed = function(text) field.Text = UnicodeUtils.CheckWhiteList(text) end
  return field
end

function Panel:setText(path, text)
  self:part(path, 'Text').Text = text
end

-- Copies a template's hidden row and shows the copy.
function Panel:copyRow(path)
  local row = UtilsForUI.CopySceneObject(self:find(path))
  row.Active = true
  return row
end

-- Writes a line below the others; the oldest makes room.
function Panel:addLine(path, line, most)
  local label = self:part(path, 'Text')
  local text = label.Text == '' and line or label.Text .. '\n' .. line
  if select(2, text:gsub('\n', '')) >= most then text = text:match '\n(.*)' end
  label.Text = text
end

function Panel:hear(event, listener)
  if not listener then refuse('no listener to ' .. tostring(event)) end
  self:keep(Events.on(event, function(...)
    -- An earlier listener may have closed the panel.
    if self.root then listener(self, ...) end
  end))
end

-- For panels about a person nearby: they close when the player walks away, by a path or by the stick, or changes the scene.
function Panel:closeOnLeaving()
  local start
  self:hear(CoreEvent.C2L_ROLE_POS_CHANGE, function(_, place)
    start = start or place
    if math.abs(place.x - start.x) + math.abs(place.z - start.z) > FAR then self:close() end
  end)
  self:hear(CoreEvent.ENTITY_ROLE_START_PATH, self.close)
  self:hear(CoreEvent.SCENE_START_CHANGE_SCENE, self.close)
end

-- An unseen picture over the button that was clicked last. It keeps the second click of a double click from what lies there now.
local cover

local function uncover()
  if cover then cover:Destroy() end
  cover = nil
end

local function cover_place(place, pivot, size)
  local mask = UtilsForUI.AddMask(ViewTree.AlertUICanvas, Vector2(0, 0), size)
  UtilsForUI.GetComponent(mask, 'UiRect').Pivot, mask.Position = pivot, place
  UtilsForUI.GetComponent(mask, 'Image').Color = Color(0, 0, 0, 0)
  cover = mask
  TweenTools.CreateSequence():AppendPause(DOUBLE_CLICK):AppendCall(function() if cover == mask then uncover() end end):Unscaled()
end

-- Calls `action` when a button is clicked, also one on a row of a list. If this closes the panel, the button's place stays covered
-- for a moment, since a double click would press what lies behind. With `once` the place is covered after every click: for
-- buttons that do something else at the next click, or that remove their own row of a list, so that the next row moves up.
function Panel:onPress(button, action, once)
  return UIEventHandler.AddButtonClickListener(button, function(pressed)
    uncover()
    local rect = UtilsForUI.GetComponent(pressed, 'UiRect')
    local place, pivot, size = pressed.Position, rect.Pivot, rect.Size
    action(self)
    if once or not self.root then cover_place(place, pivot, size) end
  end)
end

function Panel:onClick(path, action, once)
  if not action then refuse('nothing to do for ' .. path) end
  self:keep(self:onPress(self:part(path, 'Button'), action, once))
end

return Panel
