import IcOutlineFolderShared from '~icons/ic/outline-folder-shared';
import IcOutlineHub from '~icons/ic/outline-hub';
import IcOutlineInfo from '~icons/ic/outline-info';
import IcOutlineMedicalServices from '~icons/ic/outline-medical-services';
import IcOutlineMedication from '~icons/ic/outline-medication';
import IcOutlineMenuBook from '~icons/ic/outline-menu-book';
import IcOutlineScience from '~icons/ic/outline-science';
import IcOutlineShield from '~icons/ic/outline-shield';
import IcOutlineVolunteerActivism from '~icons/ic/outline-volunteer-activism';
import IcRoundAutoAwesome from '~icons/ic/round-auto-awesome';
import IcRoundChecklist from '~icons/ic/round-checklist';
import IcRoundSearch from '~icons/ic/round-search';
import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { InfoNote } from '../../core/ui/facts/info_note';
import { QuickActionTile } from '../../core/ui/lists/quick_action_tile';
import { TileGrid } from '../../core/ui/lists/tile_grid';
import { ActingForBanner } from '../../core/ui/pages/acting_for_banner';
import { BottomBar } from '../../core/ui/pages/bottom_bar';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { OncologyEmergencyButton } from './oncology_buttons';
import { useOncologyPages } from './oncology_pages';

const tiles = [
  {
    label: ['Information et éducation', 'Information and education'],
    icon: <IcOutlineMenuBook />,
    tone: 'blue',
    opens: '/oncology/education',
  },
  {
    label: ['Prévention', 'Prevention'],
    icon: <IcOutlineShield />,
    tone: 'teal',
    opens: '/oncology/prevention',
  },
  {
    label: ['Évaluation des risques', 'Risk assessment'],
    icon: <IcRoundChecklist />,
    tone: 'violet',
    opens: '/oncology/assess',
  },
  { label: ['Dépistage', 'Screening'], icon: <IcRoundSearch />, tone: 'ocean', opens: '/oncology/screening' },
  {
    label: ['Consultation spécialisée', 'Specialist consultation'],
    icon: <IcOutlineMedicalServices />,
    tone: 'royal',
    opens: '/oncology/consult',
  },
  {
    label: ['Dossier oncologique', 'Oncology record'],
    icon: <IcOutlineFolderShared />,
    tone: 'navy',
    opens: '/oncology/record',
  },
  {
    label: ['Traitement et suivi', 'Treatment and follow-up'],
    icon: <IcOutlineMedication />,
    tone: 'pink',
    opens: '/oncology/treatment',
  },
  {
    label: ['Laboratoires et imagerie', 'Laboratories and imaging'],
    icon: <IcOutlineScience />,
    tone: 'purple',
    opens: '/oncology/exams',
  },
  {
    label: ['Accompagnement', 'Support'],
    icon: <IcOutlineVolunteerActivism />,
    tone: 'orange',
    opens: '/oncology/support',
  },
  {
    label: ['Réseau des spécialistes et organisations', 'Specialists and organizations'],
    icon: <IcOutlineHub />,
    tone: 'green',
    opens: '/oncology/network',
  },
] as const;

/** Everything about cancer, one tap away. */
export function OncologyHubPage() {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const pages = useOncologyPages();
  return (
    <SimplePage title="Tuvela Oncology" extra={<ActingForBanner />}>
      <p>
        {pickLocalized(
          'Information, dépistage, consultation et suivi en cancérologie, dans votre dossier Tuvela.',
          'Cancer information, screening, consultation and follow-up, in your Tuvela record.',
        )}
      </p>
      <TileGrid columns={2}>
        {tiles.map(({ label, icon, tone, opens }) => (
          <QuickActionTile
            key={opens}
            label={text(label)}
            icon={icon}
            tone={tone}
            onPress={() => void pages.open(opens)}
          />
        ))}
      </TileGrid>
      <OutlinedButton
        icon={<IcRoundAutoAwesome />}
        label={pickLocalized('Assistant Oncology', 'Oncology Assistant')}
        onPress={() => void pages.open('/oncology/assistant')}
      />
      <InfoNote icon={<IcOutlineInfo />} tone="blue">
        {pickLocalized(
          'Les informations de ce module ne remplacent pas une consultation. En cas de malaise grave, utilisez le bouton Urgence.',
          'This module does not replace a consultation. If you feel seriously unwell, use the Emergency button.',
        )}
      </InfoNote>
      <BottomBar>
        <OncologyEmergencyButton />
      </BottomBar>
    </SimplePage>
  );
}
