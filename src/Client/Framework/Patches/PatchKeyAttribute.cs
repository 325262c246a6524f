using System.ComponentModel.DataAnnotations;

namespace Lumora.Client.Framework;

/// <summary>Marks a setting that is empty or the public key of code patches.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class PatchKeyAttribute : ValidationAttribute
{
    public PatchKeyAttribute() => ErrorMessage = "must be a key as ./tool patch key prints it";

    public override bool IsValid(object? value)
    {
        if (value is "")
            return true;
        using var key = value is string text ? PatchFile.ReadPublicKey(text) : null;
        return key != null;
    }
}
