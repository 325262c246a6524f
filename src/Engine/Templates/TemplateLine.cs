namespace Lumora.Engine;

/// <summary>A file and line in a template, formatted so that editors can link to it.</summary>
public readonly record struct TemplateLine(string File, int Line)
{
    public override string ToString() => $"{File}({Line})";
}
