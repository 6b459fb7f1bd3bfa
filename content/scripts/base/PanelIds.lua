-- The numbers by which core and scripts name a panel.
return {
  LOGIN_PANEL = 10001,
  SERVERLIST_PANEL = 10005,
  MAIN_ROLE_PANEL = 10013,
  PHONE_INFO_PANEL = 10098,
  TEST_UI = 10106,
}
