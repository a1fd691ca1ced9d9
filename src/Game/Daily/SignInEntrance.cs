namespace Hedgerow;

/// <summary>The home page button of the daily sign-in, shown while today's cards are available.</summary>
public sealed class SignInEntrance : DailyEntrance<Page_SignIn>
{
    protected override bool IsOpen => IsUnlocked && HttpWrapper.instance.IsSignInDue;

    protected override bool HasNews => true;

    protected override IReadOnlyList<string> UpdateMessages => [DispatcherName.SHOW_SIGNIN_ICON];

    protected internal override ECityActionId ClaimAction => ECityActionId.ForceClaimSignInAward;

    protected override void OnBegin()
    {
        base.OnBegin();
        HttpWrapper.instance.RequestSignInInfo();
        this.Subscribe(DispatcherName.LOGIN_SUCCESS, HttpWrapper.instance.RequestSignInInfo);
    }
}
