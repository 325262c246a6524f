using System.Globalization;

namespace Lumora.Client.Lobby;

/// <summary>The option form of one game type, to create a room or, read-only, to show a room's rules. This file: its values.</summary>
public sealed partial class CreateRoomScrollPart : Component
{
    readonly List<CreateRoomConfig> roomConfigs = [];
    GameType gameType;
    bool isRulePart;

    /// <summary>Raised when a choice has changed <see cref="GetHeight"/>.</summary>
    public event Action? HeightChanged;

    /// <summary>Builds the form, once, with every option at its default.</summary>
    public void Init(GameType type, float extraX, bool isRulePart)
    {
        (gameType, this.isRulePart) = (type, isRulePart);
        startX += extraX;
        InitData();
        InitConflict();
        InitMultiConflict();
        Reset();
    }

    public GameType getGameType() => gameType;

    [CalledByPatches]
    public IReadOnlyList<CreateRoomConfig> getConfigs() => roomConfigs;

    public CreateRoomConfig? GetConfig(string data) => roomConfigs.Find(config => config.GetSourceKey() == data);

    public CreateRoomConfig? GetConfigByOutputKey(string key) =>
        roomConfigs.Find(config => config.GetOutputKey().Equals(key, StringComparison.OrdinalIgnoreCase));

    public void SetTouchable(bool value)
    {
        checkBoxes.ForEach(box => box.SetTouchable(value));
        radios.ForEach(radio => radio.SetTouchable(value));
        horseRadioGroup?.SetTouchable(value);
    }

    public void Reset() => roomConfigs.ForEach(config => config.Reset());

    /// <summary>Sets the options that the rules (an object) and the patterns (an array) name; the others keep their values.</summary>
    public void ResetByConfig(JsonNode? ruleConfig, JsonNode? fanConfig)
    {
        foreach (var (key, value) in ruleConfig as JsonObject ?? [])
        {
            if (value.Is(JsonValueKind.Number))
                GetConfigByOutputKey(key)?.ResetByValue(value.AsInt());
            else if (value.Is(JsonValueKind.True) || value.Is(JsonValueKind.False))
                GetConfigByOutputKey(key)?.ResetByValue(value.AsBool() ? 1 : 0);
        }
        foreach (var fan in fanConfig.Items())
            GetConfig(fan.Int("FanType").ToString())?.ResetByValue(fan.Int("Point"));
    }

    /// <summary>Sets the options of the last room that was created with this game type.</summary>
    public void ResetByLastConfig()
    {
        var last = Json.Parse(GameUtils.GetLocalStorage($"LastCreateConfig{(int)gameType}"));
        ResetByConfig(last.Get("homeConfig"), last.Get("homeFanConfig"));
    }

    /// <summary>Asks for a room with these options and the window's voice and position switches.</summary>
    public void SendMsg(bool lactionAuthorised, bool onlyGroup)
    {
        var configs = FilterRoomConfigs([.. roomConfigs]);
        if (CreateFriendRoomWindow.Shown is { } window)
            configs.AddRange(new[] { window.GetVoiceConfig(), window.GetDingweiConfig() }.OfType<CreateRoomConfig>());
        if (GameUtils.isSetPlayMode)
            return;
        GameUtils.EnterServerForType(
            () => MahjongSocketCmd.CreateFriendRoom((int)gameType, (int)HomeType.FriendGame, configs, lactionAuthorised, onlyGroup),
            HomeType.FriendGame
        );
    }

    /// <summary>Horses that follow the base score have no score of their own.</summary>
    public static List<CreateRoomConfig> FilterRoomConfigs(List<CreateRoomConfig> array)
    {
        if (array.Exists(config => config.GetSourceKey() == RuleType.horseDiFen && config.GetValue() == 1))
            array.RemoveAll(config => config.GetSourceKey() == RuleType.deadHorseScore);
        return array;
    }

    /// <summary>The numbers of a text such as "0,2,4"; empty when any piece is no number.</summary>
    public static List<int> GetSplitNumber(string? strArray)
    {
        var numbers = new List<int>();
        foreach (var piece in strArray?.Split(',') ?? [])
        {
            if (!int.TryParse(piece, CultureInfo.InvariantCulture, out var number))
                return [];
            numbers.Add(number);
        }
        return numbers;
    }

    /// <summary>Drops a leading 0: an unticked box already stands for it.</summary>
    public static List<int> ClearZeroOpt(List<int> numberArray) => numberArray is [0, .. var rest] ? rest : numberArray;
}
