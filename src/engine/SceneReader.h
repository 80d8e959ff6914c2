// Reads scene files: assets/scenes/**.xml. A template is an ordinary scene file, or a part of one.
//
//   <Screen id="Rules" layer="30" active="0">
//     <RulesUI/> <RulesView ids="#frame"/>
//     <Include file="ui/window" id="frame" title="30201">
//       <Column gap="20"> <Rect id="demo" stretch="x" grow="1"/> <Label text="Go!" size="48"/> </Column>
//     </Include>
//   </Screen>
//
// Elements
//   Node, Rect       a plain node; the second always has a rectangle
//   a WIDGET class   a node that carries this component and what its `Prepare` adds
//   a COMPONENT      goes on the node around it
//   lower case       one value of a record or list field: <rects offset="0 60" size="80 120"/>
//   Include          file="race/hud": the root nodes of another file. Further attributes go to its first one,
//                    and so do components inside. Nodes inside go to that file's node "slot", if it has one
//   Scene            may hold all the others at the top of a file. Its attributes are values that an Include
//                    may replace: with <Scene look="01"> the file can say sprite="hero{look}_head"
// Attributes of an element that makes a node, looked up in this order
//   id               what references name; also the node's name unless `name` is given
//   fields of the widget itself, so the size of a Label is that of its letters
//   name, active, pos, rot, scale; size, width, height, anchor (a share of the parent, "0.5 1"), pivot,
//   stretch ("x", "y" or "xy": along with the parent; the size is then what is added, "-40 0" a margin of 20)
//                    Pictures without a size take that of their sprite.
//   fields of other components on the node, such as the picture of a button
//   fields of LayoutElement, such as grow; it is added when needed
// References: "#id" in the same file, "#id#part" in what an Include with that id brought, "file#id" in
// another one, which is kept as an inactive template. A component is found on the node that carries the id.
// The nodes of an included file are "file#id" too. ids="" gives a component all its references by their
// names: `Ref<UiLabel> price` is "#price". What the file lacks is looked for in the Include that ids="#frame"
// names; a reference without a target is written price="".
#pragma once
#include <string>
#include <string_view>

namespace Veltharn::engine {

class Node;

// Builds a scene's nodes under an inactive root; false when the file is missing or not well-formed. Other
// faults are reported with file and line, and the rest is built.
bool BuildScene(const std::string& name, Node& root);

// The node called "file#id", or none.
Node* FindTemplate(std::string_view reference);

}  // namespace Veltharn::engine
