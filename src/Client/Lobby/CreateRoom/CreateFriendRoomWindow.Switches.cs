/*
 * Builds the voice, position and club switches from the player's rule rows when InitUI runs, and
 * keeps a config for each. A row may be absent or not offered, so the fields can stay null and the
 * window's other methods read them with null checks. SendMsg takes the position and club choices
 * from these configs, and OnReset resets all three. CheckShowOnlyGroup has to run after
 * BuildSwitches, as it judges by which configs exist.
 */
using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>The switches of the bottom bar, which hold for every game type: voice, position check, club members only.</summary>
public sealed partial class CreateFriendRoomWindow
{
    /// <summary>The settings that keep the last choice for every game type.</summary>
    internal const string StoredVoice = "VoiceSwitch",
        StoredPosition = "PositionSwitch",
        StoredOnlyGroup = "OnlyGroupSwitch";

    /// <summary>Where the switches stand in the bar.</summary>
    const float VoiceX = -395,
        PositionX = -245,
        OnlyGroupX = 230;

    /// <summary>From a switch to the question mark behind its title.</summary>
    const float PositionTitle = 66,
        OnlyGroupTitle = 115;

    public Transform downGroup = null!;
    public Template createRoomCheckBoxTemplate = null!,
        tipsBtn = null!;
    public SceneObject dingweiTip = null!,
        onlyGroupTip = null!;

    CreateRoomConfig? voiceConfig,
        dingweiConfig,
        OnlyGroupConfig;
    CreateRoomCheckBox? onlyGroupCheckBox;
    SceneObject? dingweiTipBtn,
        onlyGroupTipBtn;

    public CreateRoomConfig? GetVoiceConfig() => voiceConfig;

    public CreateRoomConfig? GetDingweiConfig() => dingweiConfig;

    [CalledByPatches]
    public CreateRoomConfig? GetOnlyGroupConfig() => OnlyGroupConfig;

    void BuildSwitches()
    {
        foreach (var row in PlayerInfoMgr.Instance.ruleConfig.Items("ruleConfig"))
        {
            // An empty options text leaves out the position and club switches; the voice row is
            // built without this test.
            var offered = row.Text("options") != "";
            switch (row.Text("key"))
            {
                case RuleType.VoiceSwitch:
                    (voiceConfig, _) = AddSwitch(row, "语音", VoiceX, StoredVoice);
                    break;
                case RuleType.PositionSwitch when offered:
                    (dingweiConfig, _) = AddSwitch(row, "防作弊", PositionX, StoredPosition);
                    // The button has the same parent as the switch, so the offset adds straight to
                    // its x: -245 + 66 = -179.
                    dingweiTipBtn = AddTipButton(PositionX + PositionTitle, OnDingweiTips);
                    break;
                case RuleType.OnlyGroup when offered:
                    (OnlyGroupConfig, onlyGroupCheckBox) = AddSwitch(row, "仅限亲友圈", OnlyGroupX, StoredOnlyGroup);
                    onlyGroupTipBtn = AddTipButton(OnlyGroupX + OnlyGroupTitle, OnOnlyGroupTips);
                    break;
            }
        }
    }

    (CreateRoomConfig, CreateRoomCheckBox) AddSwitch(JsonNode row, string title, float x, string storageKey)
    {
        var box = createRoomCheckBoxTemplate.Instantiate<CreateRoomCheckBox>(downGroup);
        box.Object.Name = title;
        box.Transform.AnchoredPosition = new(x, 0);
        box.Init(title, null, false);
        box.SetCheckBoxLabelSize(26);
        box.SetCheckBoxLabelNomalColor("ink-600");

        var config = new CreateRoomConfig(CreateRoomConfig.Rule);
        config.SetSourceKey(row.Text("key"));
        config.SetDefaultValue(row.Int("valIn100")); // each game has a column, and the switches are the same in all
        config.SetValueArray([1]);
        config.SetCheckBox(box);
        config.Reset();
        // The stored choice is applied after Reset, so it has the last word over the configured
        // default. Text that is not an integer leaves the default in place.
        if (int.TryParse(GameUtils.GetLocalStorage(storageKey), out var last))
            config.ResetByValue(last);
        return (config, box);
    }

    SceneObject AddTipButton(float x, Action click)
    {
        var button = tipsBtn.Instantiate<BaseButton>(downGroup);
        button.Transform.AnchoredPosition = new(x, 0);
        button.OnClick.AddListener(click);
        return button.Object;
    }

    /// <summary>The club switch is never shown together with the other two.</summary>
    void CheckShowOnlyGroup()
    {
        // Both must exist: with only one of them built, the club switch stays as it is.
        if (voiceConfig == null || dingweiConfig == null)
            return;
        // Hiding the box does not touch the config's value. SendMsg also asks whether the box is
        // active, so a hidden switch whose value is 1 still sends false for onlyGroup.
        onlyGroupCheckBox?.Object.SetActive(false);
        onlyGroupTipBtn?.SetActive(false);
    }

    /// <summary>
    /// Only the button that fills this field calls the handler, so the field is set by the time of
    /// a click.
    /// </summary>
    void OnDingweiTips() => ToggleTip(dingweiTip, dingweiTipBtn!);

    void OnOnlyGroupTips() => ToggleTip(onlyGroupTip, onlyGroupTipBtn!);

    static void ToggleTip(SceneObject tip, SceneObject button)
    {
        tip.SetActive(!tip.ActiveSelf);
        tip.Transform.SetAsLast();
        // For the position button at (-179, 0) the tip lands at (-69, 65).
        tip.Transform.AnchoredPosition = button.Transform.AnchoredPosition + new Vector2(110, 65);
    }
}
