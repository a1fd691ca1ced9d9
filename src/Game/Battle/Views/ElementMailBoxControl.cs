/*
 * Plays a mailbox's hit and sends a letter from it to the mission display. A hit starts the box
 * animation, whose event "start" calls ThrowLetter; when the animation ends, the box goes back to
 * its open or closed idle. The letter jumps as a child of the box, then PiecesMatchControl flies
 * it to the mission and calls Arrive. Letter and trail come from the pool and must both go back to
 * it.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>A mailbox that throws out a letter with every hit, until all letters are collected.</summary>
public sealed class ElementMailBoxControl : ElementViewControlBase
{
    /// <summary>
    /// Seconds that the trail stays on the board after the letter has arrived, before it goes back
    /// to the pool.
    /// </summary>
    const float TrailTime = 4;

    /// <summary>Seconds until the letter jumps out of the box.</summary>
    const float ThrowTime = 0.15f;

    /// <summary>Seconds until the letter starts its flight. It hasn't reached the top of its jump by then, so that both look like one movement.</summary>
    const float LeapTime = 0.12f;

    public override ItemTypeEnum ItemType => ItemType_MailBox;

    protected override Node? DoCreate(ItemBase item)
    {
        Node? view = SpawnFigure(EBattleSpineType.Spine_Chess_MailBox, EBattleOrderInLayer.Pieces);
        LoadBreathState((ItemMailBox)item, view);
        return view;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        if (!IsMission() || ViewOf(msg.matchItem) is not { } view) return;
        var item = (ItemMailBox)msg.matchItem!;
        // Announces the flight 0.15 + 0.12 = 0.27 seconds ahead. The animation event releases the
        // letter, so ThrowTime has to agree with the moment of that event.
        Battle.Flights.Expect(ThrowTime + LeapTime);
        Util.PlaySpine(view, "tuxin", onComplete: () => LoadBreathState(item, view), eventName: "start", onEvent: () => ThrowLetter(view));
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_MailBoxClose) return;
        foreach (ItemMailBox mailBox in ((MsgMailBoxClose)msg).mailBoxList) LoadBreathState(mailBox, ViewOf(mailBox));
        Sound("sfx_mailbox_close");
    }

    static void LoadBreathState(ItemMailBox item, Node? view) => Play(view, item.IsClosed ? "close" : "open_breath");

    void ThrowLetter(Node box)
    {
        Sound("sfx_mail_exit");
        int order = Battle.CurrentBattleUIData.SortingOrder;
        if (Pool.SpawnAnimator(EBattleAnimatorType.Ani_Mail) is not { } letter) return;
        letter.SetParent(box, keepPlace: false);
        letter.Position = default;
        BattleHelper.SetRendererSortingOrder(letter, order + 10, multiply: false);
        Node? trail = null;
        Action leave = Return(letter, isElement: false);
        Util.PlayAnimation(letter, "element_mail_ani");
        Tween.Delay(letter, LeapTime, () =>
        {
            // The mission node is looked up only after the leap. Without one there is no target,
            // so the letter goes straight back to the pool.
            if (BattleHelper.GetMissionNode(MissionType) is null)
            {
                leave();
                return;
            }
            trail = Pool.SpawnParticle(EBattleParticleType.Effect_Mail_Trail);
            if (trail is not null)
            {
                trail.SetParent(letter.Children[0], keepPlace: false);
                BattleHelper.SetParticleSortingOrder(trail, order + 1, multiply: false);
                Util.PlayParticleSystem(trail);
            }
            PiecesMatchControl.instance.HandlePieceFlyToMission(letter, MissionType, FlightScale, Arrive, isLifted: false);
        });

        void Arrive()
        {
            if (trail is not null)
            {
                // The trail has to leave the letter before the letter is returned, or it would go
                // with its parent instead of fading on the board.
                trail.SetParent(Battle.ElementRootObject);
                After(TrailTime, Return(trail, isElement: false));
            }
            leave();
        }
    }
}
