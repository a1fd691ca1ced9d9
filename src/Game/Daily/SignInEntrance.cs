namespace Hedgerow;

/// <summary>Leads to today's cards while they wait.</summary>
public sealed class SignInEntrance : DailyEntrance<Page_SignIn>
{
    protected override bool IsOpen => IsUnlocked && HttpWrapper.instance.IsSignInDue;

    protected override bool HasNews => true;

    protected override IReadOnlyList<string> Heard => [DispatcherName.SHOW_SIGNIN_ICON];

    protected internal override ECityActionId ClaimAction => ECityActionId.ForceClaimSignInAward;

    protected override void OnBegin()
    {
        base.OnBegin();
        HttpWrapper.instance.RequestSignInInfo();
        this.Hear(DispatcherName.LOGIN_SUCCESS, HttpWrapper.instance.RequestSignInInfo);
    }
}
