local Panel = require 'base.Panel'
local ServerListPanel = Panel.class 'ServerListPanel'
return ServerListPanel
