-- What the player has done, as the server remembers it.
local Events = require 'base.Events'
local Network = require 'network.Network'

local Progress = {}
local done = {}

function Progress.has(key)
  return done[key] ~= nil
end

function Progress.get(key)
  return done[key] or ''
end

function Progress.set(key, value)
  if done[key] == value then return end
  done[key] = value
  Network.send('m_common_data_tos', { data = { key = key, value = value } })
  Events.send(Events.PROGRESS_CHANGED, key)
end

function Progress.mark(key) Progress.set(key, '1') end

Events.on('m_common_data_toc', function(message)
  done = {}
  for _, entry in ipairs(message.datas) do done[entry.key] = entry.value end
  Events.send(Events.PROGRESS_CHANGED)
end)

-- The next account has its own progress.
Events.on(CoreEvent.LOGIN_RESET_LOGIN, function() done = {} end)

return Progress
