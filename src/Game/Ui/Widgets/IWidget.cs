using System.Numerics;

namespace Hedgerow;

/// <summary>A small thing that pages place into their layouts, on a template of the name of its class:
/// <c>Sol_X.Initialization(parent)</c> makes one.</summary>
public interface IWidget
{
    /// <summary>Runs when its members with a <see cref="NodeAttribute"/> are filled.</summary>
    void OnLoadedUIObj() { }
}

public static class WidgetFactory
{
    extension<T>(T) where T : Component, IWidget, new()
    {
        /// <summary>Makes a widget below a node, on the template of its name; none where there is no such template.</summary>
        public static T? Initialization(Node? parent, bool active = true, bool isPermanent = false) =>
            Initialization<T>(typeof(T).Name, parent, active: active, isPermanent: isPermanent);

        /// <summary>Makes a widget on a template of any name.</summary>
        /// <param name="setDefaultTransformInfo">Whether the widget stands at the parent's pivot in its own size, wherever it was drawn.</param>
        /// <param name="isReferenceByParent">Whether the widget stands below the parent. Otherwise nothing holds it.</param>
        public static T? Initialization(string assetName, Node? parent = null, bool setDefaultTransformInfo = true,
            bool active = true, bool isReferenceByParent = true, string groupName = "", bool isPermanent = false)
        {
            if (ResourceManager.instance.LoadGameObject(assetName, isReferenceByParent ? parent : null, default, groupName, isPermanent) is not { } node)
                return null;
            if (setDefaultTransformInfo) (node.Position, node.Scale) = (Vector2.Zero, Vector2.One);
            node.IsActive = active;
            T widget = node.Add(new T());
            NodeBinder.Bind(widget, node);
            widget.OnLoadedUIObj();
            return widget;
        }
    }
}
