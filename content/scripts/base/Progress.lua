-- What the player has done, as the server remembers it.
local Events = require 'base.Events'
local Network = require 'network.Network'

local Progress = {}
local done = {}

function Progress.has(key)
  return done[key] ~= nil
end

function Progress.mark(key)
  if done[key] then return end
  done[key] = '1'
  Network.send('m_common_data_tos', { data = { key = key, value = '1' } })
  Events.send(Events.PROGRESS_CHANGED, key)
end

Events.on('m_common_data_toc', function(message)
  done = {}
  for _, entry in ipairs(message.datas) do done[entry.key] = entry.value end
  Events.send(Events.PROGRESS_CHANGED)
end)

-- The next account has its own progress.
Events.on(CoreEvent.LOGIN_RESET_LOGIN, function() done = {} end)

return Progress
