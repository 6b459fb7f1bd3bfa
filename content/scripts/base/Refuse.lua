-- Raises an error at the line of the script that asked for something impossible: not here, nor in the base scripts in between.
local function is_base(level)
  local info = debug.getinfo(level, 'S')
  return info and (info.source:find '^@base/' or info.source:find '^@network/')
end

return function(problem)
  local level = 3
  while is_base(level) do level = level + 1 end
  error(problem, level - 1)
end
