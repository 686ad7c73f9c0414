import IcRoundEmergency from '~icons/ic/round-emergency';
import type { ToolTile } from './tool_grid';

/** Whoever needs help finds it by its colour. */
export const emergencyTile: ToolTile = {
  label: ['Urgence', 'Emergency'],
  icon: <IcRoundEmergency />,
  tone: 'red',
  opens: '/emergency',
  highlighted: true,
};
