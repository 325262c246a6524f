using Lumora.Engine.Art;

namespace Lumora.Engine.Ui;

/// <summary>A text's base style, before markup is applied.</summary>
readonly record struct TextLook(FontKind Font, float Size, float LineHeight, float Spacing, bool Markup);
