local Panel = require 'base.Panel'
local GalleryPanel = Panel.class 'GalleryPanel'
return GalleryPanel
