namespace Lumora.Engine;

/// <summary>Marks the static method that makes an empty stage ready for the samples of its assembly: services, a player, a scene.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class SampleStageAttribute : Attribute;
