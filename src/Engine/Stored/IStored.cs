namespace Engine;

/// <summary>
/// Something whose fields templates keep and copies take over. The member is generated for partial classes
/// from their fields and properties marked with <see cref="StoredAttribute"/>.
/// </summary>
public interface IStored
{
    void VisitStored(StoredVisitor fields);
}
