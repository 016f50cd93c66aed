#include "menus/sub_resource.h"

#include "contexts/shop.h"
#include "core/config_service.h"
#include "platform/objects/object_builder.h"
#include "platform/text.h"

namespace Korvath {

namespace {

const platform::Part<SubResource> subResource;
const platform::Part<SubResourcePlatform> subResourcePlatform;

}  // namespace

void SubResourcePlatform::OnCreated() {
  buyButton->onClickEvent.Add(this, [this] { OnClickBuyButton(); });
  buyButton->Setup();
  observer->SetListener({this, [this] { UpdateResource(); }});
  UpdateResource();
}

void SubResourcePlatform::UpdateResource() {
  userResource = UserService::Instance()->resource;
  if (!userResource) return;
  goldCoinText->text = GetResourceText(userResource->money);
  battleCoinText->text = GetResourceText(userResource->battleCoin);
  magicText->text = platform::ToText(i64{userResource->magic});
  resource1->Setup(userResource->maxResource1, userResource->resource1);
  resource2->Setup(userResource->maxResource2, userResource->resource2);
  resource3->Setup(userResource->maxResource3, userResource->resource3);
  resource4->Setup(userResource->maxResource4, userResource->resource4);
}

void SubResourcePlatform::OnClickBuyButton() {
  BuyMagic(this, [this] {
    UpdateResource();
    onBuyMagicEvent();
  });
}

void SubResource::OnCreated() {
  const bool isSP = IsPhone();
  _headerPc->object.SetActive(!isSP);
  _headerSp->object.SetActive(isSP);
  _headerPlatform = isSP ? _headerSp : _headerPc;
  _headerPlatform->onBuyMagicEvent.Add(this, [this] { onBuyMagicEvent(); });
}

}  // namespace Korvath
