import { type Spending, spend } from '../../core/changes/spend'
import { openTry } from '../../core/changes/spendingNotes'
import { BadResponseException, UnclearOutcomeException } from '../../core/errors'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { waitBriefly } from '../../core/waitBriefly'
import { PendingRefueling } from './pendingRefueling'
import { Refueling } from './refueling'
import { type IndoorPayment, type PumpTransactionRequest, RefuelingRepository } from './refuelingRepository'
import { RefuelingTransaction } from './refuelingTransaction'
import { atPump, noteRefueling, type RefuelingNote } from './runningRefueling'

const repository = () => services.get(RefuelingRepository)

/** The refuelling that has begun at a pump, if one runs: nobody releases a second one. */
export async function runningAtPump() {
  const running = await repository().currentPending()
  return running?.type === 'PREPAYMENT' ? running.transactionId : null
}

/** Releases a pump, once, and answers the id of the refuelling. */
export const releasePump = (request: PumpTransactionRequest) =>
  begin(
    { type: 'PREPAYMENT', pump: { locationCode: request.locationCode, pumpNumber: request.pumpNumber } },
    {
      name: atPump,
      async send() {
        const begun = await repository().startPumpTransaction(request)
        if (begun === null) throw new BadResponseException('No refuelling has begun')
        return begun
      },
      // While the network was gone he may have fuelled, and paid.
      before: async () => (await waitBriefly(repository().learnTransactions())) ?? null,
      look: async (known) => (await runningAtPump()) ?? (await repository().endedSince(known, request)),
      unclear: t('ext.refueling.at_pump.setup.unclear'),
    },
  )

const till = (transactionId: number) => `till ${transactionId}`

/** Pays what the till has listed, once, and answers its id. A payment may have failed before. */
export const payAtTill = ({ transactionId, standing }: Refueling, payment: IndoorPayment) =>
  begin(
    { type: 'INDOOR', transactionId },
    {
      name: till(transactionId),
      async send() {
        await repository().processIndoorTransaction(transactionId, payment)
        return transactionId
      },
      before: async () => standing,
      async look(before) {
        const refueling = await repository().currentRefueling(transactionId)
        return refueling && refueling.standing !== before ? transactionId : null
      },
      unclear: t('refueling.indoor.setup.unclear'),
    },
  )

/** Nobody has answered his last payment, and nothing shows of it: it may still come, or was never sent. */
export const isUnanswered = async ({ transactionId, standing }: Refueling) =>
  (await openTry(till(transactionId)))?.before === standing

async function begin<B>(
  note: RefuelingNote,
  spending: Pick<Spending<number, B>, 'name' | 'before' | 'send' | 'look' | 'unclear'>,
) {
  await noteRefueling(note)
  try {
    const transactionId = await spend({
      ...spending,
      looksMeanwhile: true,
      leadsBack: true,
      changes: [PendingRefueling, Refueling, RefuelingTransaction],
      reread(begun) {
        repository().rereadPendingRefueling()
        // Whoever doesn't know what has become of it looks in his history.
        if (begun === undefined) repository().rereadTransactions()
      },
    })
    await noteRefueling({ ...note, transactionId })
    return transactionId
  } catch (error) {
    // The next start looks what has become of it.
    if (!(error instanceof UnclearOutcomeException)) await noteRefueling(null)
    throw error
  }
}
