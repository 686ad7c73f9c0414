import { useMutation } from '@tanstack/react-query';
import IcOutlineGavel from '~icons/ic/outline-gavel';
import IcRoundSupportAgent from '~icons/ic/round-support-agent';
import { version } from '../../../package.json';
import { callAppRpc } from '../../core/backend/backend';
import { mayOpen, push } from '../../core/navigation/page_stack';
import { showErrorSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import { BrandLogoMark } from '../../core/ui/brand/brand_logo_mark';
import { TonalButton } from '../../core/ui/buttons/tonal_button';
import { Card } from '../../core/ui/lists/card';
import { Expandable } from '../../core/ui/lists/expandable';
import { IconTile } from '../../core/ui/lists/icon_tile';
import { PageRow } from '../../core/ui/lists/page_row';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { frequentQuestions } from './frequent_questions';
import styles from './help_centre_page.module.css';
import { operatingCompany } from './operating_company';
import { hasSupportContacts, SupportContacts } from './support_contacts';

export function HelpCentrePage() {
  const pickLocalized = usePickLocalized();
  const { name } = operatingCompany;
  return (
    <SimplePage title={pickLocalized('Aide et support', 'Help and support')}>
      <SupportCard />
      {hasSupportContacts && (
        <Card>
          <SupportContacts />
        </Card>
      )}
      <h2 className={styles.heading}>
        {pickLocalized('Questions fréquentes', 'Frequently asked questions')}
      </h2>
      <Card>
        {frequentQuestions.map(({ question, answer }) => (
          <Expandable key={question[0]} title={pickLocalized(...question)}>
            {pickLocalized(...answer)}
          </Expandable>
        ))}
      </Card>
      <Card>
        <div className={styles.about}>
          <BrandLogoMark size={34} />
          <div>
            <h2>{pickLocalized('À propos de Tuvela', 'About Tuvela')}</h2>
            <p>{[`Version ${version}`, name].filter(Boolean).join(' — ')}</p>
          </div>
        </div>
      </Card>
      <PageRow
        leading={<IcOutlineGavel />}
        title={pickLocalized('Conditions et confidentialité', 'Terms and privacy')}
        to="/legal"
      />
    </SimplePage>
  );
}

function SupportCard() {
  const pickLocalized = usePickLocalized();
  const start = useMutation({
    mutationFn: (subject: string) => callAppRpc('start_support_conversation', { p_subject: subject }),
    onError: showErrorSnack,
  });
  // Whoever is still being checked would be taken away from the answer.
  const canWrite = mayOpen('/connect');
  const topics = [
    pickLocalized('Mon compte', 'My account'),
    pickLocalized('Paiement', 'Payment'),
    pickLocalized('Problème technique', 'Technical issue'),
    pickLocalized('Autre question', 'Other question'),
  ];
  return (
    <Card>
      <div className={styles.support}>
        <IconTile icon={<IcRoundSupportAgent />} tone="blue" size={46} />
        <h2>{pickLocalized('Écrire au support Tuvela', 'Contact Tuvela support')}</h2>
        <p>
          {canWrite
            ? pickLocalized(
                "Une question sur votre compte, un paiement ou l'application ? L'équipe vous répond dans Tuvela Connect.",
                'A question about your account, a payment or the app? The team answers you in Tuvela Connect.',
              )
            : pickLocalized(
                "Tuvela Connect s'ouvre dès que votre compte est validé. D'ici là, écrivez-nous par e-mail ou appelez-nous.",
                'Tuvela Connect opens as soon as your account is approved. Until then, write to us by email or call us.',
              )}
        </p>
        {canWrite && (
          <div className={styles.topics}>
            {topics.map((topic) => (
              <TonalButton
                key={topic}
                label={topic}
                busy={start.isPending && start.variables === topic}
                disabled={start.isPending && start.variables !== topic}
                onPress={() =>
                  start.mutate(topic, {
                    onSuccess: (id) => void push(`/connect/${encodeURIComponent(id)}`),
                  })
                }
              />
            ))}
          </div>
        )}
      </div>
    </Card>
  );
}
