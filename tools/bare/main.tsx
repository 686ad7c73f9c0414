import { useState } from 'react';
import { createRoot } from 'react-dom/client';

/** The words and fields of the sign-in page in plain React, with nothing behind them: the measure for the real one. */
function BarePage() {
  const [email, setEmail] = useState('');
  const [password, setPassword] = useState('');
  return (
    <form style={{ fontFamily: 'system-ui, sans-serif' }}>
      <button type="button">Retour</button>
      <h1>TUVELA RDC</h1>
      <p>Votre santé, notre priorité</p>
      <button type="button">Se connecter</button>
      <button type="button">S'inscrire</button>
      <label>
        <b>Adresse e-mail</b>
        <input type="email" value={email} onChange={(event) => setEmail(event.target.value)} />
      </label>
      <label>
        <b>Mot de passe</b>
        <input type="password" value={password} onChange={(event) => setPassword(event.target.value)} />
      </label>
      <button type="submit">Se connecter</button>
      <p>Vous n'avez pas de compte ?</p>
      <button type="button">S'inscrire</button>
      <p>Vos données sont protégées et restent confidentielles.</p>
      <button type="button">Français</button>
      <button type="button">English</button>
    </form>
  );
}

const root = document.getElementById('root');
if (root) createRoot(root).render(<BarePage />);
