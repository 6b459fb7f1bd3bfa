local Panel = require 'base.Panel'
local RolePanel = Panel.class 'RolePanel'
return RolePanel
