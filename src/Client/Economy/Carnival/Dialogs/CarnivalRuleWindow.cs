/*
 * Replaces the window's text with the given rule; without a param or with an empty rule, the text
 * stays as it was.
 */
namespace Lumora.Client.Economy;

/// <summary>The rules of the lottery.</summary>
public sealed class CarnivalRuleWindow : BaseWindow
{
    public Text txt = null!;

    public override void Open(object?[] data)
    {
        base.Open(data);
        if (Args(data).Optional<CarnivalWindowParam>(0) is { Rule.Length: > 0 } param)
            txt.Value = param.Rule;
    }
}
