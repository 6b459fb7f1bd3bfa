-- Opens and closes panels by their numbers, also when the core asks for it.
local Events = require 'base.Events'
local PanelIds = require 'base.PanelIds'

local Panels = {}
local classes, open = {}, {}

local function report(problem)
  UDebug.LogError(debug.traceback(problem, 2))
end

local function nameOf(id)
  for name, number in pairs(PanelIds) do
    if number == id then return name end
  end
  return tostring(id)
end

-- A script that forgets to return its panel is reported here, and all other panels still work.
function Panels.register(id, class)
  if type(class) == 'table' then
    classes[id] = class
    return
  end
  local place = debug.getinfo(2, 'Sl')
  UDebug.LogError(('%s:%d: the script of %s returns no panel'):format(place.short_src, place.currentline, nameOf(id)))
end

function Panels.show(id, ...)
  local panel = open[id]
  if not panel then
    local class = classes[id]
    if not class then return UDebug.LogWarning('There is no panel ' .. nameOf(id)) end
    panel = class.new()
    open[id] = panel
    panel:keep(function() open[id] = nil end)
    local isOpen, problem = xpcall(function() panel:load() end, debug.traceback)
    if not isOpen then
      -- The half-open panel is closed, so that the next try begins anew.
      panel:close()
      error(problem, 0)
    end
  end
  if panel.show then panel:show(...) end
  return panel
end

function Panels.close(id)
  if open[id] then open[id]:close() end
end

function Panels.closeAll()
  local ids = {}
  for id in pairs(open) do ids[#ids + 1] = id end
  -- One that fails to close does not keep the others open.
  for _, id in ipairs(ids) do xpcall(Panels.close, report, id) end
end

function Panels.find(id)
  return open[id]
end

-- The number under which the panel with that template is registered.
function Panels.idOf(template)
  for id, class in pairs(classes) do
    if class.template == template then return id end
  end
end

function Panels.hasWindow()
  for _, panel in pairs(open) do
    if panel.root and panel.root:Find 'Window' then return true end
  end
  return false
end

Events.on(CoreEvent.C2L_WINDOW_EVENT_SHOW_WINDOW, Panels.show)
Events.on(CoreEvent.C2L_WINDOW_EVENT_CLOSE_WINDOW, Panels.close)

return Panels
