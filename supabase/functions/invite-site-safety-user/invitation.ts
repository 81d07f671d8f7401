/** The invitation in both languages: nobody knows yet which one the person reads. */
export function writeInvitation(organization: string, code: string, site: string) {
  // A slash at the end of `site` would be doubled here.
  const page = `${site}/accept-invitation`
  // Both texts have to say the same. The 7 days are only announced here: nothing in this function
  // sets how long a code lasts.
  return {
    subject: 'Your invitation to NORVA Site Safety - دعوتك إلى NORVA Site Safety',
    text: `${organization} invites you to NORVA Site Safety.

Open this page, enter your email and the verification code, and choose a password:
${page}

Verification code: ${code}

The code works once, within 7 days.

────────

تدعوك ${organization} إلى الانضمام إلى NORVA Site Safety.

افتح هذه الصفحة، وأدخل بريدك الإلكتروني ورمز التحقق، ثم اختر كلمة مرور:
${page}

رمز التحقق: ${code}

يعمل الرمز مرة واحدة خلال 7 أيام.
`,
  }
}
