// What other features already call here. Each class leaves this file when it is built.
namespace Lumora.Client.Table;

/// <summary>The table's state.</summary>
public sealed class GameModel : BaseModel
{
    public Bean_Home_HomeInfo? homeInfo;
    public Bean_Desk_DeskInfo? deskInfo;
    public int CheckPayResultNum;
    public ERoundStatus roundStatus;
    public bool isExitStatus, isQuickMode;
    public int exitRoomId = -1;
    public List<Direction> MingPaiDirList = [];
    public Bean_Desk_PartnerInfo[]? partnerList;
    public List<long> readyList = [];
    public Dictionary<long, int>? guoHuCountMap;
    public JsonNode? ProductInfo, productJson, IosProductInfo;

    public int GetPlayerNums() => partnerList?.Length ?? 0;
    public Bean_Desk_PartnerInfo? GetPartnerInfoByWind(Wind wind) => partnerList?.FirstOrDefault(seat => seat.DoorWind == (int)wind);
    public void ResetPartnerListInfo(IEnumerable<Bean_Desk_PartnerInfo>? info) => partnerList = info?.ToArray();

    public Direction GetPlayerRelativeDirection(long uid, long myUid)
    {
        NotThereYet.Tell("GameModel.GetPlayerRelativeDirection");
        return uid == (myUid == -1 ? GameContext.Uid : myUid) ? Direction.Front : Direction.Unknown;
    }
}

public abstract class GameView : BaseView
{
    public SceneObject JinZhongZhao = null!;
    public GameAniView? gameAniView;
    public override ViewConst GetViewKey() => ViewConst.Game;
    public FrontHandViewAbility? GetFrontHandViewAbility() => null;
}

public sealed class FrontHandViewAbility { public ScmjFrontHandCardViewAb? GetScmjAb() => null; }
public sealed class ScmjFrontHandCardViewAb { public bool hasHuPai; }
public sealed class GameAniView : BaseBehaviour { public void StartShowEffectCamera() => NotThereYet.Tell("GameAniView.StartShowEffectCamera"); }

public static class GameMatchController
{
    public static void OpenMatchWindow(params object?[] data) => NotThereYet.Tell("GameMatchController.OpenMatchWindow");
    public static void CloseMatchWindow() => App.WindowManager.Close(WindowConst.MatchWindow);
}
public sealed class ThemeManager : Singleton<ThemeManager> { public void CheckNowTheme() { } }
public sealed class CardManager : MonoSingleton<CardManager> { public void ClearPool() { } }

/// <summary>Plays pictures one after another.</summary>
public sealed class FrameAnimation : BaseBehaviour
{
    public Image? showImage;
    public string[] spriteList = [];
    public float rateTime = 0.05f;
    float time;

    protected override void OnFrame()
    {
        if (spriteList.Length == 0 || showImage == null) return;
        time += Stage.Clock.DeltaTime;
        showImage.Sprite = spriteList[(int)(time / rateTime) % spriteList.Length];
    }
}

public sealed class DragonManager : MonoSingleton<DragonManager>
{
    public ArmatureComponent? CreateAnimationObject(string skeJsonPath, string texJsonPath, SceneObject gameObj, bool isUGUI, bool isByAb)
    {
        NotThereYet.Tell("DragonManager.CreateAnimationObject");
        return null;
    }
}

public sealed class ArmatureComponent : BaseBehaviour;
