namespace Lumora.Engine;

/// <summary>Marks a field that code sets, so that the template check does not require an object of that name.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class SetByCodeAttribute : Attribute;
