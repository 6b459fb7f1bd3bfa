namespace Client;

/// <summary>The bits that the generated registry stores for each message id.</summary>
[Flags]
internal enum MessageTraits : byte
{
    HasTos = 1,
    HasToc = 2,
    IsHandledByCore = 4,
}
