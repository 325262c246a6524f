namespace Lumora.Client.Framework;

/// <summary>
/// Nothing in this repository but tests uses the member. It stays for windows and code patches that are downloaded later, which know it
/// by its name. Where a method or property has neither a caller nor this mark, a test says so: remove it.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method | AttributeTargets.Property | AttributeTargets.Field)]
public sealed class CalledByPatchesAttribute : Attribute;
