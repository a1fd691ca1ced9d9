namespace Hedgerow;

/// <summary>Flags that tell the home page what is new in the pet shop.</summary>
public static partial class MemoryHelper
{
    public static void SetUnlockNewPetPiecesTag(bool isTrue) => SetValue("UnlockNewPetPiecesTag", isTrue);

    public static void SetUnlockNewPetRoomTag(bool isTrue) => SetValue("UnlockNewPetRoomTag", isTrue);
}
