-- Opens and closes panels by their numbers, also when the core asks for it.
local Events = require 'base.Events'
local PanelIds = require 'base.PanelIds'
local refuse = require 'base.Refuse'

local Panels = {}
local classes, open = {}, {}

-- Seconds until a panel that failed to show is tried again. They double with every failure.
local FIRST_PAUSE = 1
local retries = {}

local function name_of(id)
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
  UDebug.LogError(('%s:%d: the script of %s returns no panel'):format(place.short_src, place.currentline, name_of(id)))
end

local function forget_retry(id)
  if retries[id] then retries[id].timer:StopTimer() end
  retries[id] = nil
end

-- Without some panels the player could not go on.
local function retry(id, pause, ...)
  local timer, arguments, count = TimerForLua(), { ... }, select('#', ...)
  retries[id] = { timer = timer, pause = pause }
  timer:BeginTimerDelay(pause, function() Panels.show(id, unpack(arguments, 1, count)) end)
end

local function bring(id, ...)
  local panel = open[id]
  if not panel then
    panel = classes[id].new()
    open[id] = panel
    panel:keep(function()
      open[id] = nil
      forget_retry(id)
    end)
    panel:load()
    panel.isLoaded = true
  end
  -- A panel may have closed itself while it opened.
  if panel.show and panel.root then panel:show(...) end
  return panel
end

function Panels.show(id, ...)
  -- The core may ask for panels that this game lacks, but it knows only numbers.
  if not classes[id] and type(id) == 'string' then refuse('there is no panel ' .. id) end
  if not classes[id] then return UDebug.LogWarning('There is no panel ' .. name_of(id)) end
  local pause = retries[id] and retries[id].pause * 2 or FIRST_PAUSE
  forget_retry(id)
  local isShown, result = xpcall(bring, debug.traceback, id, ...)
  if isShown then return result end
  -- The half-open panel is closed, so that the next try begins anew.
  if open[id] and not open[id].isLoaded then open[id]:close() end
  retry(id, pause, ...)
  error(result, 0)
end

function Panels.close(id)
  forget_retry(id)
  if open[id] then open[id]:close() end
end

function Panels.closeAll()
  local ids = {}
  for id in pairs(open) do ids[#ids + 1] = id end
  for id in pairs(retries) do ids[#ids + 1] = id end
  for _, id in ipairs(ids) do Panels.close(id) end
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
