-- The messages that the scripts write and read themselves.
local Codec = require 'network.Codec'

Codec.record('p_msg', 'id:int32 msg:string')
Codec.record('p_fashion_style', '')
Codec.record('p_account_role', 'role_id:int64 role_name:string hero_id:int32 level:int32 fashion_style:p_fashion_style')
Codec.record('p_role_base', 'role_id:int64 role_label:string role_name:string account_name:string')

return {
  sent = {
    m_client_select_tos = { id = 217, fields = Codec.fields 'role_id:int64' },
  },
  received = {
    [202] = {
      name = 'm_client_login_toc',
      fields = Codec.fields 'succ:bool reason:p_msg has_role:bool roles:p_account_role[] last_role:int64 time:int64',
    },
    [205] = {
      name = 'm_client_enter_game_toc',
      fields = Codec.fields 'succ:bool reason:p_msg role_id:int64 role_base:p_role_base',
    },
    [402] = { name = 'm_map_enter_toc', fields = Codec.fields 'return_self:bool map_id:int32 map_param:int64' },
  },
}
