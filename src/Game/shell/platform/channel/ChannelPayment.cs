/// <summary>The channel's names for an order that it has finished.</summary>
public sealed record ChannelPayment(string? OrderId, string? GameOrderId, string? Extra = null);
