-- Events and their listeners. The core's events are named CoreEvent.NAME, the server's messages by their class, the scripts' own
-- as below. An unknown name is an error.
local describe = require 'base.Describe'
local Messages = require 'network.Messages'
local refuse = require 'base.Refuse'

local Events = {
  traced = false,
  BAG_CHANGED = 'BAG_CHANGED',
  CHAT_CHANGED = 'CHAT_CHANGED',
  CROWD_CHANGED = 'CROWD_CHANGED',
  LEVEL_CHANGED = 'LEVEL_CHANGED',
  PROGRESS_CHANGED = 'PROGRESS_CHANGED',
  SERVER_CHOSEN = 'SERVER_CHOSEN',
  TRIAL_WANTED = 'TRIAL_WANTED',
}
local listeners = {}

setmetatable(Events, { __index = function(_, name) error('there is no event ' .. tostring(name), 2) end })

local function report(problem)
  UDebug.LogError(debug.traceback(problem, 2))
end

-- Returns a function that removes the listener.
function Events.on(name, listener)
  if not listener then refuse('no listener to ' .. tostring(name)) end
  if name:find '^m_' then
    local message = rawget(Messages, name) or refuse('there is no message ' .. name)
    if message.isOfCore then refuse(name .. ' goes to the core alone: delete the word "core" in Catalogue.txt, or let its model send an event') end
  end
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
  -- A new list, so that `Events.send` can finish its loop over the old one.
  listeners[name] = kept[1] and kept or nil
end

function Events.isHeard(name)
  return listeners[name] ~= nil
end

-- One listener's error does not keep the event from the others.
function Events.send(name, ...)
  -- Packets are bytes, so they are not printed. Their message follows as an event of its own name.
  if Events.traced and name ~= CoreEvent.C2L_PROTO_TO_LUA then print('event', name, describe((...)), select(2, ...)) end
  local list = listeners[name]
  if not list then return end
  for i = 1, #list do xpcall(list[i], report, ...) end
end

return Events
