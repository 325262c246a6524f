using System.ComponentModel.DataAnnotations;

namespace Lumora.Client.Framework;

/// <summary>Marks a setting that is a host's name or IP address, with or without a port.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class HostNameAttribute : ValidationAttribute
{
    public HostNameAttribute() => ErrorMessage = "must be a host such as example.org or example.org:8080";

    public override bool IsValid(object? value) =>
        value is string text && !text.Contains('/') && Uri.TryCreate($"https://{text}", UriKind.Absolute, out _);
}
