/*
 * Holds a stored reference to a template, so templates can form a cycle.
 */
namespace Engine.Tests.Assets;

internal sealed partial class TemplateLink : Component
{
    [Stored] public Template? Other { get; set; }
}
