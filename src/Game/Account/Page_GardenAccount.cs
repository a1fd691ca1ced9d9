/*
 * Sends a name and password to the server, to sign in or to create an account, and passes the
 * result to the callback that InitData stored. SignIn serves both buttons and the end of input in
 * the password field. A refusal shows a tip and leaves the page open, while success closes it
 * before the callback runs. Closing the page by hand answers the callback with a cancellation.
 */
namespace Hedgerow;

/// <summary>Signs in to an account with name and password, or creates one. Stays open until that succeeds, so that the player can correct typos.</summary>
public sealed class Page_GardenAccount : PopupPage
{
    static readonly Dictionary<int, string> Refusals = new()
    {
        [Proto_GardenAccountResp.WrongPassword] = "account_wrong",
        [Proto_GardenAccountResp.NameTaken] = "account_taken",
        [Proto_GardenAccountResp.TooManyTries] = "account_tries",
    };

    [Node("SafePanel/Frame/Ipt_Name")] TextInput Ipt_Name = null!;
    [Node("SafePanel/Frame/Ipt_Password")] TextInput Ipt_Password = null!;
    [Node("SafePanel/Frame/Btn_Ok")] MyButton Btn_Ok = null!;
    [Node("SafePanel/Frame/Btn_New")] MyButton Btn_New = null!;

    Action<SDKLoginResult> answer = null!;

    /// <param name="args">The callback that receives the result.</param>
    public override void InitData(object?[]? args)
    {
        answer = GetArgument<Action<SDKLoginResult>>(args);
        Ipt_Name.TakeFocus();
    }

    public override void OnCloseBtnClick()
    {
        base.OnCloseBtnClick();
        answer(new SDKLoginResult { Error = SDKLoginResult.Canceled });
    }

    protected override void OnLoadedUIObj()
    {
        Btn_Ok.Clicked += () => SignIn(isNew: false);
        Btn_New.Clicked += () => SignIn(isNew: true);
        Ipt_Name.LimitLength(Proto_GardenAccountReq.MaxNameLength);
        (Ipt_Name.Next, Ipt_Password.Next) = (Ipt_Password, Ipt_Name);
        Ipt_Name.Finished += end =>
        {
            if (end == InputEnd.Done) Ipt_Password.TakeFocus();
        };
        Ipt_Password.Finished += end =>
        {
            // Finishing the password signs in to an existing account. Creating one takes a click
            // on Btn_New.
            if (end == InputEnd.Done) SignIn(isNew: false);
        };
    }

    void SignIn(bool isNew) =>
        HttpWrapper.instance.HttpRequest(new Proto_GardenAccountReq { name = Ipt_Name.Text, password = Ipt_Password.Text, is_new = isNew }, reply =>
        {
            if (reply.status != 0)
            {
                // A status that Refusals doesn't list shows "account_short". The focus returns to
                // the name for NameTaken, otherwise to the password.
                Permanent_Tips.instance.Show(Refusals.GetValueOrDefault(reply.status, "account_short"),
                    (reply.status == Proto_GardenAccountResp.NameTaken ? Ipt_Name : Ipt_Password).TakeFocus, isRequired: true);
                return;
            }
            // Not OnCloseBtnClick, which would also answer the callback with a cancellation.
            ReturnBack();
            // A reply with status 0 but an empty id or token still closes the page, and reports
            // IsLogin as false.
            answer(new SDKLoginResult
            {
                IsLogin = reply is { social_id.Length: > 0, social_token.Length: > 0 },
                UserId = reply.social_id,
                Name = Ipt_Name.Text.Trim(),
                IsNew = isNew,
                Token = reply.social_token,
            });
        }, showLoading: true, showTips: true, onTipsConfirmed: Ipt_Password.TakeFocus);
}
