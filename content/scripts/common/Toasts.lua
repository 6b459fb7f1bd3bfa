-- Short messages that rise and fade.
local Events = require 'base.Events'

Events.on('LUA_SHOW_QUICK_TIPS', function(text) print('tip', text) end)
