import { localized, type Texts } from '@/core/i18n/localized'

/** How the frame and its handles are called for those who move them with the arrow keys. */
export const frameLabels = () => ({
  cropArea: localized(frame),
  nwDragHandle: localized(handles.nw),
  nDragHandle: localized(handles.n),
  neDragHandle: localized(handles.ne),
  eDragHandle: localized(handles.e),
  seDragHandle: localized(handles.se),
  sDragHandle: localized(handles.s),
  swDragHandle: localized(handles.sw),
  wDragHandle: localized(handles.w),
})

const frame = { zhCN: '裁剪框', zhTW: '裁剪框', en: 'Crop frame' }

const handles = {
  nw: { zhCN: '左上角', zhTW: '左上角', en: 'Top left corner' },
  n: { zhCN: '上边', zhTW: '上邊', en: 'Top edge' },
  ne: { zhCN: '右上角', zhTW: '右上角', en: 'Top right corner' },
  e: { zhCN: '右边', zhTW: '右邊', en: 'Right edge' },
  se: { zhCN: '右下角', zhTW: '右下角', en: 'Bottom right corner' },
  s: { zhCN: '下边', zhTW: '下邊', en: 'Bottom edge' },
  sw: { zhCN: '左下角', zhTW: '左下角', en: 'Bottom left corner' },
  w: { zhCN: '左边', zhTW: '左邊', en: 'Left edge' },
} satisfies Record<string, Texts>
