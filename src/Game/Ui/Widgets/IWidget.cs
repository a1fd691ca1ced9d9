using System.Numerics;

namespace Hedgerow;

/// <summary>A reusable part that pages add to their layouts. Its template has the same name as its class.
/// Create one with <c>Sol_X.Initialization(parent)</c>.</summary>
public interface IWidget
{
    /// <summary>Called when the members with a <see cref="NodeAttribute"/> have been filled.</summary>
    void OnLoadedUIObj() { }
}

public static class WidgetFactory
{
    extension<T>(T) where T : Component, IWidget, new()
    {
        /// <summary>Creates a widget below a node, from the template of the same name. Returns null if there is no such template.</summary>
        public static T? Initialization(Node? parent, bool active = true, bool isPermanent = false) =>
            Initialization<T>(typeof(T).Name, parent, active: active, isPermanent: isPermanent);

        /// <summary>Creates a widget from any template.</summary>
        /// <param name="setDefaultTransformInfo">Whether to place the widget at the parent's pivot with a scale of 1, whatever the template says.</param>
        /// <param name="isReferenceByParent">Whether the widget becomes a child of <paramref name="parent"/>.
        /// Otherwise, or without a parent, it belongs to the scene and is destroyed with it.</param>
        public static T? Initialization(string assetName, Node? parent = null, bool setDefaultTransformInfo = true,
            bool active = true, bool isReferenceByParent = true, string groupName = "", bool isPermanent = false)
        {
            Node? place = (isReferenceByParent ? parent : null) ?? GameManager.instance.Scene?.Root;
            if (ResourceManager.instance.LoadGameObject(assetName, place, default, groupName, isPermanent) is not { } node) return null;
            if (setDefaultTransformInfo) (node.Position, node.Scale) = (Vector2.Zero, Vector2.One);
            node.IsActive = active;
            T widget = node.Add(new T());
            NodeBinder.Bind(widget, node);
            widget.OnLoadedUIObj();
            return widget;
        }
    }
}
