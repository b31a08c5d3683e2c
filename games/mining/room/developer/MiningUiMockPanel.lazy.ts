/*
 * Lists the mine's mock actions in two sections: one starts the SVGA preview through a callback,
 * the other only shows toasts. The callback arrives with the data of `onOpen`, which turns it into
 * sections and then hands over to the base class.
 */
import { MockPanelBase, type UiMockSection } from '#framework/ui/developer/MockPanelBase';
import { Toast } from '#framework/ui/Toast';

interface MockPanelData {
  openSvgaPreview(): Promise<void>;
}

const sectionsOf = ({ openSvgaPreview }: MockPanelData): UiMockSection[] => [
  {
    title: 'SVGA·花环',
    items: [{ label: '六麦位同播（本地 svga_res）', run: openSvgaPreview, keepOpen: true }],
  },
  {
    title: '挖矿·本地预览',
    items: [
      { label: '显示当前挖矿状态', run: () => Toast.show('当前为挖矿本地预览模式') },
      { label: '重播本地玩法', run: () => Toast.show('请关闭当前弹窗后重新进入房间') },
    ],
  },
];

/** For developers: the mine's mock actions. */
export class MiningUiMockPanel extends MockPanelBase {
  override maskOpacity = 150;
  protected readonly _title = 'UI Mock · 挖矿';
  protected readonly _logTag = '[MiningUiMock]';
  protected readonly _closesAfterFailure = false;

  /**
   * The sections need the callback from `data`, so they are set here, ahead of the base class's
   * own opening.
   */
  override onOpen(data: MockPanelData): Promise<void> {
    this._setSections(sectionsOf(data));
    return super.onOpen(data);
  }
}
