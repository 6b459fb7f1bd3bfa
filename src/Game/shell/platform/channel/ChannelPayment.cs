/// <summary>How the channel names an order that it has dealt with.</summary>
public sealed record ChannelPayment(string? OrderId, string? GameOrderId, string? Extra = null);
