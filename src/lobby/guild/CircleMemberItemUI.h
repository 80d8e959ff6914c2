#pragma once
#include "lobby/guild/CircleText.h"

namespace Veltharn::Outgame {

// A member of a guild. Who stands above him finds here what can be done with him.
class CircleMemberItemUI : public Presenter {
 public:
  bool Enter(const std::string& memberTag, const Circle_Base& circle, bool);

  const std::shared_ptr<Circle_Member>& Member() const { return _member; }  // never null while shown
  bool IsControlMember() const { return _member->rank < _viewerRank; }
  bool IsActionOpen() const { return _isActionOpen; }
  bool CanLead() const { return _viewerRank == CircleMembership::Leader; }
  bool Promotable() const { return CanLead() && _member->rank == CircleMembership::General; }
  bool Relegatable() const { return CanLead() && _member->rank > CircleMembership::General; }

  void OnMemberManage();
  void OnMemberDelegate();
  void OnMemberPromote();
  void OnMemberRelegate();
  void OnMemberExile();

 private:
  void SetRank(CircleMembership rank, int question, int result);

  std::shared_ptr<Circle_Member> _member;
  CircleMembership _viewerRank = CircleMembership::None;
  int _officers = 0;
  bool _isActionOpen = false;
};

}  // namespace Veltharn::Outgame
