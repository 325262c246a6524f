using System.ComponentModel.DataAnnotations;
using Lumora.Client.Framework;

namespace Lumora.Desktop.Host;

/// <summary>Marks a setting that is empty or a position on the map.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class PositionAttribute : ValidationAttribute
{
    public PositionAttribute() => ErrorMessage = "must be latitude and longitude, such as 23.129,113.264";

    public override bool IsValid(object? value) => value is string text && (text.Length == 0 || LocationFix.Parse(text) != null);
}
