/*
 * Turns sign-ins from ASAuthenticationContext into the state that ISocialPlatform exposes.
 * Initialize has to run before the other calls, because it makes the context create the device's
 * sign-in; without one, each sign-in ends in the failed callback. Both ways of signing in go
 * through Login, which stores the ID, profile and state together. Only the ID is kept through
 * MemoryHelper, and Initialize uses it to check an earlier sign-in.
 */
namespace Hedgerow;

/// <summary>Accounts of the device that the game runs on. No build uses them yet.</summary>
public sealed class AppleSignInPlatform : ISocialPlatform
{
    /// <summary>
    /// Part of the storage key, "AppleSignInPlatform.AppleID": renaming the class would orphan IDs
    /// that are already stored.
    /// </summary>
    const string Name = nameof(AppleSignInPlatform);

    internal const string AppleIdPrefsKey = $"{Name}.AppleID";

    /// <summary>The player's ID from the latest sign-in; empty if signed out.</summary>
    public static string AppleId
    {
        get => MemoryHelper.GetString(AppleIdPrefsKey);
        private set => MemoryHelper.SetValue(AppleIdPrefsKey, value);
    }

    public IUserProfile? User { get; private set; }

    public bool Enabled => false;

    public bool IsInitialized { get; private set; }

    public bool IsLoggedIn { get; private set; }

    static ASAuthenticationContext Context => ASAuthenticationContext.instance;

    public void Initialize(Action? done, Action<string>? failed)
    {
        if (IsInitialized)
        {
            failed?.Invoke("");
            return;
        }
        Context.Initialize();
        IsInitialized = true;
        // Without a stored ID there is nothing to check. In either case done only means that the
        // check is over: IsLoggedIn may still be false.
        if (AppleId.Length == 0) done?.Invoke();
        else Context.GetCredentialState(AppleId, isValid =>
        {
            IsLoggedIn = isValid;
            done?.Invoke();
        }, error => failed?.Invoke(error));
    }

    public void QuickSignIn(object? parameters, Action? done, Action<string>? failed) => Login(isQuick: true, _ => done?.Invoke(), failed);

    public void SignIn(object? parameters, Action<string>? done, Action<string>? failed)
    {
        if (IsLoggedIn) done?.Invoke(AppleId);
        else Login(isQuick: false, done, failed);
    }

    public void GetUserProfile(object? parameters, Action<IUserProfile>? done, Action<string>? failed)
    {
        // After a restored sign-in only the ID is known, so name and e-mail address stay empty.
        if (IsLoggedIn) done?.Invoke(User ??= new AppleSignInUserProfile(AppleId, "", ""));
        else failed?.Invoke("Please sign in first!");
    }

    /// <summary>Passes on null, because devices don't provide the player's friends.</summary>
    public static void GetFriends(object? parameters, Action<List<IUserProfile>?>? done, Action<string>? failed) => done?.Invoke(null);

    public void SignOut(Action? done)
    {
        IsLoggedIn = false;
        // With an empty ID, the next start skips the credential check.
        AppleId = "";
        done?.Invoke();
    }

    void Login(bool isQuick, Action<string>? done, Action<string>? failed) => Context.Login(isQuick, credential =>
    {
        // Also the outcome on devices without a sign-in. The stored ID and state stay as they
        // were.
        if (credential is null)
        {
            failed?.Invoke("");
            return;
        }
        AppleId = credential.User;
        User = new AppleSignInUserProfile(credential.User, credential.Nickname, credential.Email);
        IsLoggedIn = true;
        done?.Invoke(credential.User);
    }, error => failed?.Invoke(error));
}

/// <summary>The profile of an account of the device. These accounts have no pictures.</summary>
public sealed class AppleSignInUserProfile(string id, string nickname, string email) : IUserProfile
{
    public string UserIdentifier => id;

    public string AvatarImageUrl => "";

    public string UserName => nickname;

    public string Email => email;
}
