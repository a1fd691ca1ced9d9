namespace Hedgerow;

/// <summary>Settings of pets and their rooms, and flags that tell the home page what is new in the pet shop.</summary>
public static partial class MemoryHelper
{
    const string RoomVersion = "_v", RoomIsOver = "_IsOver";

    public static bool GetUnlockNewPetPiecesTag() => GetBool("UnlockNewPetPiecesTag");

    public static void SetUnlockNewPetPiecesTag(bool isTrue) => SetValue("UnlockNewPetPiecesTag", isTrue);

    public static bool GetUnlockNewPetRoomTag() => GetBool("UnlockNewPetRoomTag");

    public static void SetUnlockNewPetRoomTag(bool isTrue) => SetValue("UnlockNewPetRoomTag", isTrue);

    public static int GetPetAutoId() => GetInt("PetAutoId");

    public static void SetPetAutoId(int value) => SetValue("PetAutoId", value);

    public static int GetPetAutoRoleId() => GetInt("PetAutoRoleId");

    public static void SetPetAutoRoleId(int value) => SetValue("PetAutoRoleId", value);

    public static int GetPetTicketCountTips() => GetInt("PetTicketCountTips");

    public static void SetPetTicketCountTips(int value) => SetValue("PetTicketCountTips", value);

    public static string GetCurStayRoomId() => GetString("CurStayRoomId");

    public static void SetCurStayRoomId(string value) => SetValue("CurStayRoomId", value);

    /// <summary>The room that is being downloaded.</summary>
    public static string GetCurPetRoomDownloadName() => GetString("CurPetRoomDownloadName");

    public static void SetCurPetRoomDownloadName(string value) => SetValue("CurPetRoomDownloadName", value);

    public static bool GetInPetRoomDownloading() => GetBool("InPetRoomDownloading");

    public static void SetInPetRoomDownloading(bool isTrue) => SetValue("InPetRoomDownloading", isTrue);

    /// <summary>The version of a room that was downloaded to this machine; empty if there is none.</summary>
    public static string GetRoomVersion(string room) => GetString(room + RoomVersion);

    public static void SetRoomVersion(string room, string value) => SetValue(room + RoomVersion, value);

    /// <summary>Whether a room was downloaded completely.</summary>
    public static bool GetRoomIsOver(string room) => GetBool(room + RoomIsOver);

    public static void SetRoomIsOver(string room, bool isTrue) => SetValue(room + RoomIsOver, isTrue);
}
