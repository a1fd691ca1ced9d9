namespace Hedgerow;

/// <summary>A provider of accounts that players can sign in with. Callbacks run on the main thread and may be null.
/// Each provider defines the type of its parameters.</summary>
public interface ISocialPlatform
{
    /// <summary>The profile of the signed-in player, or null.</summary>
    IUserProfile? User { get; }

    /// <summary>Whether this build can use the provider.</summary>
    bool Enabled { get; }
    bool IsInitialized { get; }
    bool IsLoggedIn { get; }

    void Initialize(Action? done, Action<string>? failed);

    /// <summary>Signs in without asking the player, if an earlier sign-in is still valid.</summary>
    void QuickSignIn(object? parameters, Action? done, Action<string>? failed);

    /// <summary>Asks the player to sign in.</summary>
    /// <param name="done">Receives the player's ID with this provider.</param>
    void SignIn(object? parameters, Action<string>? done, Action<string>? failed);

    void GetUserProfile(object? parameters, Action<IUserProfile>? done, Action<string>? failed);

    void SignOut(Action? done);
}

/// <summary>The profile of a signed-in player. Texts are empty if unknown.</summary>
public interface IUserProfile
{
    string UserIdentifier { get; }
    string AvatarImageUrl { get; }
    string UserName { get; }
    string Email { get; }
}
