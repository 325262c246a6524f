using System.ComponentModel.DataAnnotations;

namespace Lumora.Client.Framework;

/// <summary>Marks a setting that is empty or an http or https address.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class WebAddressAttribute : ValidationAttribute
{
    public WebAddressAttribute() => ErrorMessage = "must begin with http:// or https://";

    public override bool IsValid(object? value) =>
        value is string text && (text.Length == 0 || Uri.TryCreate(text, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https");
}
