namespace Lumora.Engine;

/// <summary>What is wrong in a template, where, and what to do about it.</summary>
public sealed record TemplateProblem(TemplateLine At, string Fault, string Remedy)
{
    public override string ToString() => $"{At}: {Fault} -> {Remedy}";
}
