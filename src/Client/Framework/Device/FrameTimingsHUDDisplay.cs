namespace Lumora.Client.Framework;

/// <summary>For developers: how long the last frame took. A diagnostic scene carries it.</summary>
public sealed class FrameTimingsHUDDisplay : Component
{
    const float SlowFrame = 14;

    public Text? text;

    protected override void OnCreate()
    {
        text ??= Object.GetComponent<Text>() ?? Object.AddComponent<Text>();
        (text.FontSize, text.Colour, text.Align) = (15, Colour.White, Align.Left);
    }

    protected override void OnFrame()
    {
        var ms = Stage.Clock.DeltaTime * 1000;
        text!.Value = $"上一帧耗时:{ms:0.0}";
        if (ms > SlowFrame)
            Log.Warn($"Last Frame Run Time Warning:{ms}");
    }
}
