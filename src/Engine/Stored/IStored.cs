namespace Engine;

/// <summary>
/// An object whose fields are stored in templates and copied. The method is generated for partial classes from fields and
/// properties with <see cref="StoredAttribute"/>.
/// </summary>
public interface IStored
{
    void VisitStored(StoredVisitor fields);
}
