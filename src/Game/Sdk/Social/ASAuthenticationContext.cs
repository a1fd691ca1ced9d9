namespace Hedgerow;

/// <summary>The identity of a player who has signed in, as confirmed by the device.</summary>
public sealed record DeviceCredential(string User, string Nickname = "", string Email = "");

/// <summary>The sign-in of a device with accounts of its own, for builds on such devices.</summary>
public interface IDeviceSignIn
{
    /// <summary>Signs in. <paramref name="done"/> receives null if there is no credential.</summary>
    /// <param name="isQuick">Whether to use an earlier sign-in instead of asking the player.</param>
    void Login(bool isQuick, Action<DeviceCredential?> done, Action<string> failed);

    /// <summary>Checks whether an earlier sign-in is still valid.</summary>
    void GetCredentialState(string user, Action<bool> done, Action<string> failed);

    /// <summary>Called once per frame. Runs the callbacks that are due.</summary>
    void Update();
}

public interface IASAuthenticationContext
{
    void Initialize();
}

/// <summary>Forwards requests to the device's sign-in. Devices without one, such as desktops, never confirm anything.</summary>
public sealed class ASAuthenticationContext : SingletonBehaviourWhenNeed<ASAuthenticationContext>, IASAuthenticationContext
{
    IDeviceSignIn? manager;

    /// <summary>Creates the device's sign-in. Null on desktops.</summary>
    public static Func<IDeviceSignIn>? CreateManager { get; set; }

    public void Initialize() => manager ??= CreateManager?.Invoke();

    public void Login(bool isQuick, Action<DeviceCredential?> done, Action<string> failed)
    {
        if (manager is null) done(null);
        else manager.Login(isQuick, done, failed);
    }

    public void GetCredentialState(string user, Action<bool> done, Action<string> failed)
    {
        if (manager is null) done(false);
        else manager.GetCredentialState(user, done, failed);
    }

    protected override void Update() => manager?.Update();
}
