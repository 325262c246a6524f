namespace Lumora.Client.Lobby;

/// <summary>A value that follows one channel of the gyroscope within its range, and eases back once the device rests.</summary>
public sealed class GyroBase(GyroManager manager)
{
    const float RestDelay = 1;

    /// <summary>Shares of <see cref="Speed"/> at which it eases back, at first and at last.</summary>
    const float FirstBack = 0.8f,
        LastBack = 0.2f;

    Action<float>? valueChanged;
    float currentValue,
        restTime,
        backSpeed;
    bool isBackReset;

    /// <summary>How far the value may leave <see cref="DefaultValue"/> to either side.</summary>
    public float MaxValue { get; private set; }
    public float DefaultValue { get; private set; }
    public float Speed { get; private set; }

    /// <summary>Only kept: every value rests for the same time before it eases back.</summary>
    public float DuringTime { get; private set; }

    float DeltaTime => manager.Stage.Clock.DeltaTime;

    public void Init(float maxValue, float defaultValue, float speed, float duringTime, bool isLandscape, Action<float> valueChanged)
    {
        Clear();
        (MaxValue, DefaultValue, Speed, DuringTime) = (maxValue, defaultValue, speed, duringTime);
        (currentValue, this.valueChanged) = (defaultValue, valueChanged);
        if (isLandscape)
        {
            manager.LandscapeTransToDefault += TransToDefault;
            manager.LandscapeTransToAdd += TransToAdd;
            manager.LandscapeTransToReduce += TransToReduce;
        }
        else
        {
            manager.PortraitTransToDefault += TransToDefault;
            manager.PortraitTransToAdd += TransToAdd;
            manager.PortraitTransToReduce += TransToReduce;
        }
    }

    public void Clear()
    {
        manager.LandscapeTransToDefault -= TransToDefault;
        manager.LandscapeTransToAdd -= TransToAdd;
        manager.LandscapeTransToReduce -= TransToReduce;
        manager.PortraitTransToDefault -= TransToDefault;
        manager.PortraitTransToAdd -= TransToAdd;
        manager.PortraitTransToReduce -= TransToReduce;
    }

    public void ResetBackProperty() => (restTime, backSpeed, isBackReset) = (0, FirstBack * Speed, true);

    public void TransToAdd(int difference) => Move(difference);

    public void TransToReduce(int difference) => Move(-difference);

    /// <summary>Eases back to the default value: fast at first, then slower.</summary>
    public void TransToDefault()
    {
        isBackReset = false;
        restTime += DeltaTime;
        if (restTime <= RestDelay || currentValue == DefaultValue)
            return;
        var step = backSpeed * DeltaTime;
        currentValue = Math.Clamp(DefaultValue, currentValue - step, currentValue + step);
        backSpeed = MathF.Max(LastBack * Speed, backSpeed - Speed * DeltaTime);
        valueChanged?.Invoke(currentValue);
    }

    void Move(int difference)
    {
        if (!isBackReset)
            ResetBackProperty();
        var reach = MathF.Max(0, MaxValue);
        currentValue = Math.Clamp(currentValue + Speed * difference * DeltaTime, DefaultValue - reach, DefaultValue + reach);
        valueChanged?.Invoke(currentValue);
    }
}
