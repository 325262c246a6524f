/*
 * Picks a typeface in Fonts; recipes name these members, ignoring case.
 */
namespace Lumora.Engine.Art;

public enum FontKind
{
    Regular,
    Bold,
    Title,
}
