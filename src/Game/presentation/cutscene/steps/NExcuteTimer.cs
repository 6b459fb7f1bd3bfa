/*
 * Only waits, so that following steps start later.
 */
namespace DAruviva;

public sealed class NExcuteTimer : NExcuteTimed;
