import type { HomeProcedures } from '../../contract/home';
import type { Implementation } from '../engine/implementation';

export const homeProcedures: Implementation<HomeProcedures> = {
  platform_status(_params, _caller, tables) {
    const [maintenance] = tables.maintenance.all();
    return {
      maintenance: maintenance !== undefined,
      message_fr: maintenance?.messageFr ?? null,
      message_en: maintenance?.messageEn ?? null,
      until: maintenance?.until ?? null,
    };
  },
};
