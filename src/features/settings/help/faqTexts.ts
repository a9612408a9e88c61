import ChatIcon from '~icons/ic/round-chat-bubble'
import MomentsIcon from '~icons/ic/round-explore'
import PeopleIcon from '~icons/ic/round-people'
import RocketIcon from '~icons/ic/round-rocket-launch'
import SettingsIcon from '~icons/ic/round-settings'
import ShieldIcon from '~icons/ic/round-shield'

/** `{name}` stands for what the service calls the client. */
export const faqTexts = [
  {
    title: { zh: '入门指南', en: 'Getting Started' },
    Icon: RocketIcon,
    color: '#007aff',
    items: [
      {
        question: { zh: '如何注册账号？', en: 'How do I register an account?' },
        answer: {
          zh: '打开{name}，点击「注册」，输入用户名、密码即可完成注册。用户名注册后不可修改，请谨慎填写。',
          en: 'Open {name}, tap "Register", then enter a username and password to complete registration. The username cannot be changed after registration, so choose it carefully.',
        },
      },
      {
        question: { zh: '如何添加联系人？', en: 'How do I add contacts?' },
        answer: {
          zh: '在「联系人」页点击右上角「+」，进入「搜索」后输入用户名或关键词，找到用户后点击「添加」即可。也可通过搜索公开群组、频道加入。',
          en: 'On the Contacts page, tap the "+" button in the top-right corner. Go to Search, enter a username or keyword, then tap "Add" after finding the user. You can also search for public groups or channels and join them.',
        },
      },
      {
        question: { zh: '如何创建群组？', en: 'How do I create a group?' },
        answer: {
          zh: '在「联系人」页点击「新建群组」，选择要邀请的联系人并设置群名称即可创建。创建后可在群内管理成员、设置角色与禁言。',
          en: 'On the Contacts page, tap "New Group", choose the contacts you want to invite, and set a group name. After the group is created, you can manage members, assign roles, and mute members inside the group.',
        },
      },
      {
        question: { zh: '如何创建频道？', en: 'How do I create a channel?' },
        answer: {
          zh: '在「联系人」页点击「新建频道」，设置频道名称与说明即可创建。频道支持公开订阅，成员可查看频道内消息。',
          en: 'On the Contacts page, tap "New Channel", then set the channel name and description. Channels support public subscriptions and members can view messages posted in the channel.',
        },
      },
    ],
  },
  {
    title: { zh: '联系人', en: 'Contacts' },
    Icon: PeopleIcon,
    color: '#5856d6',
    items: [
      {
        question: { zh: '联系人列表为什么是空的？', en: 'Why is my contact list empty?' },
        answer: {
          zh: '在「通讯录」页点击「+」搜索用户并发送好友申请。对方同意后，返回通讯录刷新即可看到。',
          en: 'Tap "+" on the Contacts page to search for users and send a friend request. Once accepted, refresh the Contacts page.',
        },
      },
      {
        question: { zh: '在线状态会实时更新吗？', en: 'Does online status update in real time?' },
        answer: {
          zh: '会。联系人的「在线」与「最近在线 xx 前」会随对方上线/下线实时更新，无需手动刷新。',
          en: 'Yes. Contact status such as "Online" and "Last seen xx ago" updates automatically when the other user goes online or offline.',
        },
      },
      {
        question: { zh: '如何修改联系人备注？', en: 'How do I edit a contact remark?' },
        answer: {
          zh: '进入该联系人的聊天或资料页，在设置/资料中可修改备注，备注仅自己可见。',
          en: 'Open the chat or profile page for that contact, then edit the remark in the settings or profile area. The remark is visible only to you.',
        },
      },
    ],
  },
  {
    title: { zh: '聊天与消息', en: 'Chats & Messages' },
    Icon: ChatIcon,
    color: '#ff9500',
    items: [
      {
        question: {
          zh: '消息发送失败怎么办？',
          en: 'What should I do if a message fails to send?',
        },
        answer: {
          zh: '请检查网络是否正常。若网络正常仍无法发送，可尝试：\n\n1. 下拉聊天列表刷新\n2. 重启应用\n3. 检查是否被对方加入黑名单',
          en: 'Check whether your network connection is working. If the network is normal but the message still fails, try:\n\n1. Pull down to refresh the chat list\n2. Restart the app\n3. Check whether the other user has blocked you',
        },
      },
      {
        question: { zh: '如何撤回消息？', en: 'How do I recall a message?' },
        answer: {
          zh: '长按要撤回的消息，在弹出菜单中选择「撤回」。仅自己发送的消息可撤回，且需在限定时间内操作。',
          en: 'Long press the message you want to recall and choose "Recall" from the popup menu. Only messages sent by you can be recalled, and only within the allowed time window.',
        },
      },
      {
        question: {
          zh: '如何发送图片、语音、文件？',
          en: 'How do I send photos, voice messages, or files?',
        },
        answer: {
          zh: '在聊天输入框旁点击「+」，可选择图片、拍照、视频、语音、文件等。图片与文件从本机选择后即可发送。',
          en: 'Tap the "+" button next to the chat input box, then choose photos, camera, videos, voice messages, files, and more. Photos and files can be sent after selecting them from your device.',
        },
      },
      {
        question: { zh: '如何编辑或删除已发消息？', en: 'How do I edit or delete a sent message?' },
        answer: {
          zh: '长按消息可选择「编辑」或「删除」。编辑会保留记录，删除仅对自己隐藏，对方仍可能看到。',
          en: 'Long press a message and choose "Edit" or "Delete". Edits keep a record. Deleting only hides the message from your side, and the other user may still be able to see it.',
        },
      },
      {
        question: { zh: '聊天记录可以清空吗？', en: 'Can chat history be cleared?' },
        answer: {
          zh: '在聊天详情或群/频道设置中可找到「清空聊天记录」。清空后本地与服务器该会话的消息会被删除，且不可恢复。',
          en: 'You can find "Clear Chat History" in chat details or in group and channel settings. After clearing, messages for that conversation are removed from both local storage and the server, and cannot be recovered.',
        },
      },
    ],
  },
  {
    title: { zh: '动态广场', en: 'Moments' },
    Icon: MomentsIcon,
    color: '#ff2d55',
    items: [
      {
        question: { zh: '如何发布动态？', en: 'How do I post a moment?' },
        answer: {
          zh: '在「动态」页点击右上角「+」，可发布文字、图片或视频。可设置可见范围：公开、仅联系人、部分可见或私密。',
          en: 'On the Moments page, tap the "+" button in the top-right corner to publish text, photos, or videos. You can choose the visibility scope: public, contacts only, partially visible, or private.',
        },
      },
      {
        question: { zh: '如何点赞和评论？', en: 'How do likes and comments work?' },
        answer: {
          zh: '在动态卡片上可点赞；点击评论图标可查看评论并发表评论。点赞与评论会收到通知。',
          en: 'You can like a moment directly on the card. Tap the comment icon to view comments and post your own. Notifications are sent for both likes and comments.',
        },
      },
      {
        question: { zh: '如何屏蔽某条动态或用户？', en: 'How do I block a moment or a user?' },
        answer: {
          zh: '长按动态卡片，在菜单中选择「屏蔽该动态」或「屏蔽该用户」。屏蔽后其动态将不再出现在你的列表中。',
          en: 'Long press a moment card and choose "Block this moment" or "Block this user" from the menu. Blocked content will no longer appear in your feed.',
        },
      },
      {
        question: { zh: '如何举报不当内容？', en: 'How do I report inappropriate content?' },
        answer: {
          zh: '长按动态或消息，选择「举报」，填写原因后提交。我们会尽快处理举报内容。',
          en: 'Long press a moment or message, choose "Report", fill in the reason, then submit it. We will review it as soon as possible.',
        },
      },
    ],
  },
  {
    title: { zh: '隐私与安全', en: 'Privacy & Security' },
    Icon: ShieldIcon,
    color: '#34c759',
    items: [
      {
        question: { zh: '聊天记录安全吗？', en: 'Is chat history secure?' },
        answer: {
          zh: '消息经服务器加密传输与存储，仅会话成员可查看。请勿向他人透露账号密码，并建议定期修改密码。',
          en: 'Messages are encrypted during transmission and storage on the server, and only members of the conversation can view them. Do not share your account password, and change it regularly.',
        },
      },
      {
        question: { zh: '如何将某人加入黑名单？', en: 'How do I block someone?' },
        answer: {
          zh: '打开对方的资料页，点击右上角的「更多」，选择「加入黑名单」。也可在「通讯录 > 黑名单」中管理名单。',
          en: 'Open the chat with that user, tap the top-right corner to enter the profile or settings page, and choose "Block User". You can also manage blocked users in "Settings > Blocked Users".',
        },
      },
      {
        question: { zh: '如何管理设备和会话？', en: 'How do I manage devices and sessions?' },
        answer: {
          zh: '在「设置」中可查看「设备管理」与「会话管理」，对已登录设备或会话进行下线、终止，保障账号安全。',
          en: 'In Settings, open "Device Management" or "Session Management" to review logged-in devices and sessions, then sign them out if needed to keep your account secure.',
        },
      },
      {
        question: { zh: '如何删除我的账号？', en: 'How do I delete my account?' },
        answer: {
          zh: '在「设置」中找到「账号与安全」或「删除账号」入口。删除后账号及关联数据将不可恢复，请谨慎操作。',
          en: 'Go to "Settings" and find the entry for "Account & Security" or "Delete Account". Deleting the account permanently removes the account and related data.',
        },
      },
    ],
  },
  {
    title: { zh: '账号与设置', en: 'Account & Settings' },
    Icon: SettingsIcon,
    color: '#af52de',
    items: [
      {
        question: { zh: '如何修改昵称和头像？', en: 'How do I change my nickname and avatar?' },
        answer: {
          zh: '进入「设置 > 个人资料」可修改昵称、头像、简介等。头像支持拍照或从相册选择。',
          en: 'Go to "Settings > Profile" to edit your nickname, avatar, bio, and more. The avatar can be taken with the camera or chosen from the gallery.',
        },
      },
      {
        question: { zh: '如何修改密码？', en: 'How do I change my password?' },
        answer: {
          zh: '登录后进入「设置」，在「账号与安全」或「修改密码」中，输入原密码与新密码即可修改。',
          en: 'After logging in, go to "Settings", open "Account & Security" or "Change Password", then enter the current password and the new password.',
        },
      },
      {
        question: {
          zh: '如何设置聊天背景和字体？',
          en: 'How do I change the chat background and font?',
        },
        answer: {
          zh: '在「设置 > 聊天设置」中可更换聊天背景（纯色、渐变或自定义图片），以及调整字体大小等。',
          en: 'In "Settings > Chat Settings", you can change the chat background using solid colors, gradients, or a custom image, and adjust the font size.',
        },
      },
      {
        question: { zh: '如何开启/关闭通知？', en: 'How do I enable or disable notifications?' },
        answer: {
          zh: '在「设置 > 通知设置」中可管理消息通知、声音与震动。同时请在系统设置中允许{name}发送通知。',
          en: 'In "Settings > Notification Settings", you can manage message notifications, sounds, and vibration. Also make sure system settings allow notifications from {name}.',
        },
      },
    ],
  },
]
