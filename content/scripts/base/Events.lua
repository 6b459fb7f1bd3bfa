-- Who hears what: events of the core and of the scripts themselves.
local Events = { traced = false }
local listeners = {}

local function report(problem)
  UDebug.LogError(debug.traceback(problem, 2))
end

-- Gives a function that ends the listening.
function Events.on(name, listener)
  local list = listeners[name] or {}
  listeners[name] = list
  list[#list + 1] = listener
  return function() Events.off(name, listener) end
end

function Events.off(name, listener)
  local kept = {}
  for _, other in ipairs(listeners[name] or {}) do
    if other ~= listener then kept[#kept + 1] = other end
  end
  -- A new list: whoever walks the old one is not disturbed.
  listeners[name] = kept[1] and kept or nil
end

-- One listener's mistake does not keep the event from the others.
function Events.send(name, ...)
  -- Packets are no text; what the scripts read in them follows under its own name.
  if Events.traced and name ~= 'C2L_PROTO_TO_LUA' then print('event', name, ...) end
  local list = listeners[name]
  if not list then return end
  for i = 1, #list do xpcall(list[i], report, ...) end
end

return Events
