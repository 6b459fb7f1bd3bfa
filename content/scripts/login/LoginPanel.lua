local Panel = require 'base.Panel'
local LoginPanel = Panel.class 'LoginPanel'
return LoginPanel
