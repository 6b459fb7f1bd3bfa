/*
 * Models the table of messages as plain objects, which CatalogueReader fills while it reads. A
 * module lists its messages and, separately, its classes, because records, plain classes and
 * unlisted messages belong to no message.
 */
using System.Collections.Generic;

namespace Generators;

internal sealed class CatalogueModule(int number)
{
    public int Number { get; } = number;
    public List<CatalogueMessage> Messages { get; } = new();
    public List<CatalogueClass> Classes { get; } = new();
}

/// <summary>A message id; null for a direction without a class.</summary>
internal sealed class CatalogueMessage(int id, string stem)
{
    public int Id { get; } = id;
    public string Stem { get; } = stem;
    public CatalogueClass? Tos { get; set; }
    public CatalogueClass? Toc { get; set; }
    public bool IsHandledByCore { get; set; }
}

/// <summary>A message class with its constant, or a record or plain class without one.</summary>
internal sealed class CatalogueClass(string name, int wireId, int? ownId, List<CatalogueField> fields)
{
    public string Name { get; } = name;
    /// <summary>
    /// The id of the message, or 0 for a class that belongs to none.
    /// </summary>
    public int WireId { get; } = wireId;
    /// <summary>
    /// Equals WireId unless the table gives another number; null for records and plain classes.
    /// </summary>
    public int? OwnId { get; } = ownId;
    public List<CatalogueField> Fields { get; } = fields;
}

/// <summary>
/// The type is taken apart here: "p_pos[]" gives the element p_pos, which is an array and a record.
/// </summary>
internal sealed class CatalogueField(string name, string type, string? initial)
{
    public string Name { get; } = name;
    public bool IsArray { get; } = type.EndsWith("[]");
    public string Element { get; } = type.Replace("[]", "");
    public string? Initial { get; } = initial;
    public bool IsRecord => Element.StartsWith("p_");
}
