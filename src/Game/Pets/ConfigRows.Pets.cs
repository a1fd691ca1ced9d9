/*
 * Carries rows of the pet tables as public fields without any logic. Each string starts as "" and
 * each number as 0, so a field that nothing fills reads as empty or zero, not null.
 */
namespace Hedgerow;

// Table rows for the pet shop.

public sealed class ConfigPetAchievement
{
    public int Id;
    [Awards] public string Award = "";
    public string DecorateList = "", Desc = "", ArtWord = "";
    public int UnlockChapterId, RoomId;
}

public sealed class ConfigPetAuto
{
    public int Id;
    public string PetName = "";
    public int MoodStart, MoodEnd;
    /// <summary>
    /// The attribute applies to both fields of this declaration; if they are split up, each needs
    /// its own.
    /// </summary>
    [Awards] public string Award = "", SpecialAward = "";
    public string AutoTime = "", Desc = "";
}

public sealed class ConfigPetAutoProp
{
    /// <summary>
    /// MoodValue is text, unlike the numeric MoodStart and MoodEnd of ConfigPetAuto, so it must be
    /// parsed before it can be compared with them.
    /// </summary>
    public string Id = "", MoodValue = "";
    public int Order;
    public string ExclusiveRoleId = "";
}

public sealed class ConfigPetAutoTips
{
    public int Id, AutoEndTimeMin, AutoEndTimeMax;
    public string BubbleTips = "", BoardTips = "", NoadsBoardTips = "", Desc = "";
}

public sealed class ConfigPetGuide
{
    public int Id, TriggerLevelId;
    public string TriggerTag = "", TriggerCondition = "";
    /// <summary>
    /// IsOpen and the fields after it are ints, not bools, so conditions have to compare them with
    /// a number.
    /// </summary>
    public int Order, IsOpen, ShowContinue, ShowShade, IsTransmitEvent;
    public string AnimationTime = "", DialogFrameInfo = "", DialogDirectionInfo = "",
        SelectedGameObject = "", ClickTarget = "", HandInfo = "", ClickEffectInfo = "";
    public string MascotInfo = "", SceneMascotInfo = "", ConsumeInfo = "", FreeProp = "", Dialog = "", StepDes = "", AudioName = "";
}

public sealed class ConfigPetPieces
{
    /// <summary>
    /// The key is text here, while RoomId is an int like the Id of ConfigPetRoom.
    /// </summary>
    public string Id = "";
    public int RoomId, UnlockChapterId, Order, Price;
    public string Name = "", Icon = "", SceneIcon = "", IntoAniName = "", Desc = "";
}

public sealed class ConfigPetRole
{
    public string Id = "", Name = "", ScenePrefab = "", UIIcon = "", Desc = "",
        OutsideAutoBtnIcon = "", OutsideAutoTxtPrefix = "", PetAutoImg = "", PetAutoRockTail = "";
}

public sealed class ConfigPetRoom
{
    public int Id, StartChapterId, EndChapterId;
    [Awards] public string Awards = "";
    public string Name = "", Icon = "", Desc = "", AlbumIcon = "", TitleIcon = "", EmptyIcon = "", CompleteIcon = "";
    public int DownloadLevel;
    public string DownloadFile = "", DecorateTitleIcon = "";
}
